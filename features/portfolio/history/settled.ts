import type { Id, PortfolioEntry } from '@quorvex/api'
import { groupBy } from '@quorvex/exchange/holdings'
import { toCents } from '@quorvex/exchange/money'
import { dayKey } from '@quorvex/exchange/schedule'

export type SettledResult = 'won' | 'lost' | 'push' | 'sold'

/** What one settled position cost and brought in. */
export type SettledRow = {
  entry: PortfolioEntry
  cost: number
  returned: number
  pnl: number
  result: SettledResult
  orderId?: Id
  /** The player on the other side of a head-to-head. */
  opponentId?: string
}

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

/** Fewer contracts than this are what rounding left of a position that is gone. */
const DUST = 0.0001

export function toSettledRow(entry: PortfolioEntry): SettledRow {
  const { invested: cost = 0, net_winnings = 0, cash_from_sales = 0 } = entry
  const returned = net_winnings + cash_from_sales
  const opponents = entry.h2h_challenges?.map(challenge => challenge.opponent?.player_id) ?? []
  const opponentId = opponents.find(id => id !== undefined)
  return {
    entry,
    cost,
    returned,
    pnl: toCents(returned - cost),
    result: resultOf(entry),
    orderId: entry.positions?.[0]?.order_id ?? entry.closed_buy_orders?.[0]?.order_id,
    opponentId: opponentId === undefined ? undefined : String(opponentId),
  }
}

function resultOf(entry: PortfolioEntry): SettledResult {
  const { cash_from_sales = 0, winnings = 0, position = 0, result_ind } = entry
  // Whoever sold everything before the end has neither won nor lost by the result.
  if (cash_from_sales > 0 && winnings === 0 && position <= DUST) return 'sold'
  if (result_ind === 'win') return 'won'
  return result_ind === 'draw' ? 'push' : 'lost'
}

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
