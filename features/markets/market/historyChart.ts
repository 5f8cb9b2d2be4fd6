import type { TradeHistory } from '@quorvex/api'
import type { ChartPlan, ChartPoint } from '@quorvex/frame'

export type TradePoint = NonNullable<TradeHistory['points']>[number]

/** Prices that hardly move must not look as if they did. */
const LEAST_RANGE = 0.06
const HEADROOM = 1.15
const EVEN = 0.5

/** The price and its mirror, what the other side is worth, with even money in the middle. */
export function historyChart(trades: [TradePoint, ...TradePoint[]]): ChartPlan {
  const [first] = trades
  const last = trades.at(-1) ?? first
  const prices = trades.map(({ at, price }): ChartPoint => [Date.parse(at), price])
  const start = Date.parse(first.at)
  const end = Math.max(Date.parse(last.at), start + 1)
  // What one order traded, at one price or several, is over in a moment: its last price holds over the whole width.
  if (Date.parse(last.at) < end) prices.push([end, last.price])

  const farthest = Math.max(LEAST_RANGE, ...trades.map(({ price }) => Math.abs(price - EVEN)))
  const range = HEADROOM * farthest
  return {
    across: [start, end],
    up: [EVEN - range, EVEN + range],
    lines: [prices, prices.map(([at, price]) => [at, 1 - price])],
    isStepped: true,
    level: EVEN,
    tintEnd: EVEN - range,
  }
}
