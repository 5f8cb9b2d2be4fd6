import { groupBy, type SettledRow } from '@quorvex/exchange/holdings'
import { toCents } from '@quorvex/exchange/money'
import { dayKey } from '@quorvex/frame/dates'

/** What settled on one day ("2026-01-05") of the player's calendar. */
export type SettledDay = { key: string; rows: SettledRow[]; net: number }

type SettledSummary = {
  net: number
  cost: number
  /** Net result per dollar of cost; 0 without any cost. */
  roi: number
  won: number
  lost: number
  push: number
  sold: number
  settled: number
}

export type RunningPoint = { day: string; net: number; cumulative: number }

/** The newest day first. A row that doesn't say when it settled belongs to no day. */
export function groupByDay(rows: SettledRow[]): SettledDay[] {
  const dayOf = ({ entry: { settled_at } }: SettledRow) =>
    settled_at ? dayKey(new Date(settled_at)) : undefined
  return groupBy(rows, dayOf)
    .map(([key, ofDay]) => ({ key, rows: ofDay, net: summarize(ofDay).net }))
    .sort((one, other) => (one.key < other.key ? 1 : -1))
}

export function summarize(rows: SettledRow[]): SettledSummary {
  const sums = { net: 0, cost: 0, won: 0, lost: 0, push: 0, sold: 0 }
  for (const { pnl, cost, result } of rows) {
    sums.net += pnl
    sums.cost += cost
    sums[result] += 1
  }
  const net = toCents(sums.net)
  return { ...sums, net, roi: sums.cost > 0 ? net / sums.cost : 0, settled: rows.length }
}

/** The result after each day, the oldest day first. */
export function runningSeries(newestFirst: SettledDay[]): RunningPoint[] {
  let cumulative = 0
  return [...newestFirst].reverse().map(({ key, net }) => {
    cumulative = toCents(cumulative + net)
    return { day: key, net, cumulative }
  })
}
