import type { TradeHistory } from '@quorvex/api'
import { areaPath, linePath, type Point, scale, steps } from '@quorvex/frame'

export type TradePoint = NonNullable<TradeHistory['points']>[number]

/** The outcome, or its mirror: what the other side of a two-sided market is worth. */
export type ChartSide = 'a' | 'b'

export const CHART_HEIGHT = 132

/** Prices that hardly move must not look as if they did. */
const LEAST_RANGE = 0.06
const HEADROOM = 1.15

/** The trades as steps over the whole width, with even money in the middle. */
export function historyChart(trades: [TradePoint, ...TradePoint[]], width: number) {
  const [first] = trades
  const start = timeOf(first)
  const end = Math.max(timeOf(trades.at(-1) ?? first), start + 1)
  const range =
    HEADROOM * Math.max(LEAST_RANGE, ...trades.map(({ price }) => Math.abs(price - 0.5)))
  const x = scale([start, end], [0, width])
  const y = scale([0.5 - range, 0.5 + range], [CHART_HEIGHT, 0])

  // A lone trade's price holds over the whole width.
  const drawn = trades.length > 1 ? trades : [first, { ...first, at: new Date(end).toISOString() }]
  const across = (trade: TradePoint) => x(timeOf(trade))
  const priceOf = (side: ChartSide) => (trade: TradePoint) =>
    y(side === 'a' ? trade.price : 1 - trade.price)
  const stepsOf = (side: ChartSide) =>
    steps(drawn.map((trade): Point => [across(trade), priceOf(side)(trade)]))

  return {
    even: y(0.5),
    stepPath: (side: ChartSide) => linePath(stepsOf(side)),
    area: areaPath(stepsOf('a'), CHART_HEIGHT),
    /** The trade nearest to a place on the chart. */
    pickAt: (position: number) => {
      const time = x.valueAt(Math.min(width, Math.max(0, position)))
      const distance = (trade: TradePoint) => Math.abs(timeOf(trade) - time)
      return trades.reduce((nearest, trade) =>
        distance(trade) < distance(nearest) ? trade : nearest,
      )
    },
    placeOf: (trade: TradePoint) => ({
      x: across(trade),
      a: priceOf('a')(trade),
      b: priceOf('b')(trade),
    }),
  }
}

function timeOf({ at }: TradePoint): number {
  return Date.parse(at)
}
