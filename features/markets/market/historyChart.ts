import type { TradeHistory } from '@quorvex/api'
import { scaleLinear } from 'd3-scale'
import { area, curveStepAfter, line } from 'd3-shape'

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
  const x = scaleLinear([start, end], [0, width])
  const y = scaleLinear([0.5 - range, 0.5 + range], [CHART_HEIGHT, 0])

  // A price holds until the next trade, and a lone one over the whole width.
  const steps = trades.length > 1 ? trades : [first, { ...first, at: new Date(end).toISOString() }]
  const across = (trade: TradePoint) => x(timeOf(trade))
  const priceOf = (side: ChartSide) => (trade: TradePoint) =>
    y(side === 'a' ? trade.price : 1 - trade.price)

  return {
    even: y(0.5),
    stepPath: (side: ChartSide) =>
      line<TradePoint>().x(across).y(priceOf(side)).curve(curveStepAfter).digits(1)(steps) ?? '',
    area:
      area<TradePoint>()
        .x(across)
        .y0(CHART_HEIGHT)
        .y1(priceOf('a'))
        .curve(curveStepAfter)
        .digits(1)(steps) ?? '',
    /** The trade nearest to a place on the chart. */
    pickAt: (position: number) => {
      const time = x.invert(Math.min(width, Math.max(0, position)))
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
