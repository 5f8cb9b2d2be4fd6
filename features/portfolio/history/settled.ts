import { groupBy, type SettledRow } from '@quorvex/exchange/holdings'
import { roundToCents } from '@quorvex/exchange/money'
import { dayKey } from '@quorvex/frame/dates'

/** The positions that settled on one day ("2026-01-05") in the device's time zone. */
export type SettledDay = { key: string; rows: SettledRow[]; net: number }

type SettledSummary = {
  net: number
  cost: number
  /** The net result per dollar of cost, or 0 if there was no cost. */
  roi: number
  won: number
  lost: number
  push: number
  sold: number
  settled: number
}

export type RunningPoint = { day: string; net: number; cumulative: number }

/** Groups rows by day, newest first. Rows without a settlement date are left out. */
export function groupByDay(rows: SettledRow[]): SettledDay[] {
  const dayOf = ({ entry: { settled_at } }: SettledRow) =>
    settled_at ? dayKey(new Date(settled_at)) : undefined
  return groupBy(rows, dayOf)
    .map(([key, dayRows]) => ({ key, rows: dayRows, net: summarize(dayRows).net }))
    .sort((one, other) => (one.key < other.key ? 1 : -1))
}

export function summarize(rows: SettledRow[]): SettledSummary {
  const sums = { net: 0, cost: 0, won: 0, lost: 0, push: 0, sold: 0 }
  for (const { pnl, cost, result } of rows) {
    sums.net += pnl
    sums.cost += cost
    sums[result] += 1
  }
  const net = roundToCents(sums.net)
  return { ...sums, net, roi: sums.cost > 0 ? net / sums.cost : 0, settled: rows.length }
}

/** Returns the cumulative result after each day, oldest first. */
export function runningSeries(newestFirst: SettledDay[]): RunningPoint[] {
  let cumulative = 0
  return [...newestFirst].reverse().map(({ key, net }) => {
    cumulative = roundToCents(cumulative + net)
    return { day: key, net, cumulative }
  })
}
