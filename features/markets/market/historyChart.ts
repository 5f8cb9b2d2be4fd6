import type { TradeHistory } from '@quorvex/api'
import type { ChartPlan, ChartPoint } from '@quorvex/frame'

export type TradePoint = NonNullable<TradeHistory['points']>[number]

/** The smallest range of the price axis, so that tiny price changes don't look large. */
const MIN_RANGE = 0.06
const HEADROOM = 1.15
const EVEN = 0.5

/** Plots the price of an outcome and that of the opposite outcome, mirrored around 50¢. */
export function historyChart(trades: [TradePoint, ...TradePoint[]]): ChartPlan {
  const [first] = trades
  const last = trades.at(-1) ?? first
  const prices = trades.map(({ at, price }): ChartPoint => [Date.parse(at), price])
  const start = Date.parse(first.at)
  const end = Math.max(Date.parse(last.at), start + 1)
  // All trades may have happened at the same moment, for example if one order matched several offers. Extend
  // the last price over the whole width then.
  if (Date.parse(last.at) < end) prices.push([end, last.price])

  const maxDistance = Math.max(MIN_RANGE, ...trades.map(({ price }) => Math.abs(price - EVEN)))
  const range = HEADROOM * maxDistance
  return {
    xRange: [start, end],
    yRange: [EVEN - range, EVEN + range],
    lines: [prices, prices.map(([at, price]) => [at, 1 - price])],
    isStepped: true,
    level: EVEN,
    tintEnd: EVEN - range,
  }
}
