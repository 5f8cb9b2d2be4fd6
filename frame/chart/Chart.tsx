import { Button } from '@quorvex/ui'
import { useEffect, useState } from 'react'
import { View } from 'react-native'
import type { ChartProps, DrawnChart } from './DrawnChart'

let drawnChart: typeof DrawnChart | undefined

const fetchDrawing = () => import('./DrawnChart')

/** A chart whose code is loaded separately, so that the app's first page appears sooner. */
export function Chart(props: ChartProps) {
  const [Drawn, setDrawn] = useState(() => drawnChart)
  const [hasFailed, setHasFailed] = useState(false)
  useEffect(() => {
    if (Drawn || hasFailed) return
    fetchDrawing().then(
      fetched => {
        drawnChart = fetched.DrawnChart
        setDrawn(() => fetched.DrawnChart)
      },
      () => setHasFailed(true),
    )
  }, [Drawn, hasFailed])

  if (Drawn) return <Drawn {...props} />
  return (
    <View style={{ height: props.height, alignItems: 'center', justifyContent: 'center' }}>
      {hasFailed && (
        <Button
          title="The chart didn’t load. Try again"
          variant="link"
          onPress={() => setHasFailed(false)}
        />
      )}
    </View>
  )
}
