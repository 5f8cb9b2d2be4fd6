/*
 * Draws a list of trades as a chart of two mirrored lines and translates between trades and the
 * chart's point indexes. It keeps no state, because the parent owns the picked trade.
 */
import { Chart } from '@quorvex/frame'
import { useTheme } from '@quorvex/ui'
import { historyChart, type TradePoint } from './historyChart'

type PriceChartProps = {
  trades: [TradePoint, ...TradePoint[]]
  title: string
  /**
   * Must be an element of `trades` itself, since `indexOf` compares by identity.
   */
  picked: TradePoint | undefined
  onPick: (trade: TradePoint | undefined) => void
}

export function PriceChart({ trades, title, picked, onPick }: PriceChartProps) {
  const { colors } = useTheme().theme
  return (
    <Chart
      label={`Traded prices of ${title}`}
      plan={historyChart(trades)}
      colors={[colors.primary, colors.textTertiary]}
      height={132}
      selectedPoint={picked && trades.indexOf(picked)}
      // The chart draws a single trade as two points. Both stand for that trade.
      onSelectPoint={point =>
        onPick(point === undefined ? undefined : (trades[point] ?? trades[0]))
      }
    />
  )
}
