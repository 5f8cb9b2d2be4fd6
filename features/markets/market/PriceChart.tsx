import { ScrubArea } from '@quorvex/frame'
import { useTheme } from '@quorvex/ui'
import { useId, useState } from 'react'
import { View } from 'react-native'
import { Circle, Defs, Line, LinearGradient, Path, Stop, Svg } from 'react-native-svg'
import { CHART_HEIGHT, historyChart, type TradePoint } from './historyChart'

type PriceChartProps = {
  trades: [TradePoint, ...TradePoint[]]
  picked: TradePoint | undefined
  onPick: (trade: TradePoint | undefined) => void
}

export function PriceChart({ trades, picked, onPick }: PriceChartProps) {
  const { colors } = useTheme().theme
  const fill = useId()
  const [width, setWidth] = useState(0)
  const chart = historyChart(trades, width)
  return (
    <View
      style={{ height: CHART_HEIGHT }}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
    >
      {width > 0 && (
        <Svg width={width} height={CHART_HEIGHT}>
          <Defs>
            <LinearGradient id={fill} x1="0" y1="0" x2="0" y2="1">
              <Stop offset="0" stopColor={colors.primary} stopOpacity={0.22} />
              <Stop offset="1" stopColor={colors.primary} stopOpacity={0} />
            </LinearGradient>
          </Defs>
          <Path d={chart.area} fill={`url(#${fill})`} />
          <Line
            x1={0}
            x2={width}
            y1={chart.even}
            y2={chart.even}
            stroke={colors.border}
            strokeDasharray="3 3"
          />
          <Path
            d={chart.stepPath('b')}
            fill="none"
            stroke={colors.textTertiary}
            strokeWidth={1.5}
            strokeOpacity={0.85}
          />
          <Path d={chart.stepPath('a')} fill="none" stroke={colors.primary} strokeWidth={2} />
          {picked && <Marker {...chart.placeOf(picked)} />}
        </Svg>
      )}
      <ScrubArea
        onScrub={position => width > 0 && onPick(chart.pickAt(position))}
        onLeave={() => onPick(undefined)}
      />
    </View>
  )
}

function Marker({ x, a, b }: { x: number; a: number; b: number }) {
  const { colors } = useTheme().theme
  return (
    <>
      <Line
        x1={x}
        x2={x}
        y1={0}
        y2={CHART_HEIGHT}
        stroke={colors.textTertiary}
        strokeDasharray="2 3"
      />
      <Circle cx={x} cy={b} r={3.5} fill={colors.textTertiary} />
      <Circle cx={x} cy={a} r={4} fill={colors.primary} />
    </>
  )
}
