/*
 * Holds the chart's place with a box of the same height while a dynamic import fetches SvgChart,
 * and offers a retry if that fails.
 */
import { Button } from '@quorvex/ui'
import { useEffect, useState } from 'react'
import { View } from 'react-native'
import type { ChartProps, SvgChart } from './SvgChart'

/**
 * Shared by all charts, so one mounted after the first load draws at once.
 */
let loadedChart: typeof SvgChart | undefined

const loadSvgChart = () => import('./SvgChart')

/** A chart whose code is loaded separately, so that the app's first page appears sooner. */
export function Chart(props: ChartProps) {
  const [ChartComponent, setChartComponent] = useState(() => loadedChart)
  const [hasFailed, setHasFailed] = useState(false)
  // A failure stops further attempts until the button clears hasFailed, which runs this effect
  // again.
  useEffect(() => {
    if (ChartComponent || hasFailed) return
    loadSvgChart().then(
      fetched => {
        loadedChart = fetched.SvgChart
        // Wrapped in a function, because React would call a bare component as a state updater.
        setChartComponent(() => fetched.SvgChart)
      },
      () => setHasFailed(true),
    )
  }, [ChartComponent, hasFailed])

  if (ChartComponent) return <ChartComponent {...props} />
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
