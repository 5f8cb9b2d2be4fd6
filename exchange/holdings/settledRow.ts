import type { Id, PortfolioEntry } from '@quorvex/api'
import { MIN_POSITION } from '@quorvex/exchange/books'
import { roundToCents } from '@quorvex/exchange/money'

export type SettledResult = 'won' | 'lost' | 'push' | 'sold'

/** What a settled position cost and paid. */
export type SettledRow = {
  entry: PortfolioEntry
  cost: number
  returned: number
  pnl: number
  result: SettledResult
  orderId?: Id
  /** The opponent in the position's first accepted challenge. */
  opponentId?: string
}

export function toSettledRow(entry: PortfolioEntry): SettledRow {
  const { invested: cost = 0, net_winnings = 0, cash_from_sales = 0 } = entry
  const returned = net_winnings + cash_from_sales
  // Challenges that weren't accepted never became part of the position.
  const headToHead = entry.h2h_challenges?.find(
    ({ status, opponent }) => status === 'accepted' && opponent?.player_id,
  )
  const opponentId = headToHead?.opponent?.player_id
  return {
    entry,
    cost,
    returned,
    pnl: roundToCents(returned - cost),
    result: resultOf(entry),
    orderId: entry.positions?.[0]?.order_id ?? entry.closed_buy_orders?.[0]?.order_id,
    opponentId: opponentId === undefined ? undefined : String(opponentId),
  }
}

function resultOf(entry: PortfolioEntry): SettledResult {
  const { cash_from_sales = 0, winnings = 0, position = 0, result_ind } = entry
  // A position that was sold completely before the end has neither won nor lost.
  if (cash_from_sales > 0 && winnings === 0 && position <= MIN_POSITION) return 'sold'
  if (result_ind === 'win') return 'won'
  return result_ind === 'draw' ? 'push' : 'lost'
}

export const RESULT_LABELS: Record<SettledResult, string> = {
  won: 'Won',
  lost: 'Lost',
  push: 'Push',
  sold: 'Sold',
}
