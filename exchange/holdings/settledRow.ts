import type { Id, PortfolioEntry } from '@quorvex/api'
import { partsOf } from '@quorvex/exchange/books'
import { toCents } from '@quorvex/exchange/money'

export type SettledResult = 'won' | 'lost' | 'push' | 'sold'

/** What one settled position cost and brought in. */
export type SettledRow = {
  entry: PortfolioEntry
  cost: number
  returned: number
  pnl: number
  result: SettledResult
  /** All is sold, but the game is not over: what was gained is in no balance yet. */
  isGainHeld: boolean
  orderId?: Id
  /** Those on the other side of its head-to-heads. */
  opponentIds: string[]
  /** A part was bought on the book: the amounts are no head-to-head's alone. */
  isOnBookToo: boolean
}

/** Fewer contracts than this are what rounding left of a position that is gone. */
const DUST = 0.0001

export function toSettledRow(entry: PortfolioEntry): SettledRow {
  const { invested: cost = 0, net_winnings = 0, cash_from_sales = 0 } = entry
  const returned = net_winnings + cash_from_sales
  const pnl = toCents(returned - cost)
  // What nobody has accepted is no part of it.
  const headToHeads = entry.h2h_challenges?.filter(({ status }) => status === 'accepted') ?? []
  const opponentIds = headToHeads.flatMap(({ opponent }) => String(opponent?.player_id ?? '') || [])
  return {
    entry,
    cost,
    returned,
    pnl,
    result: resultOf(entry),
    isGainHeld: entry.result_ind === undefined && pnl > 0,
    orderId: entry.positions?.[0]?.order_id ?? entry.closed_buy_orders?.[0]?.order_id,
    opponentIds: [...new Set(opponentIds)],
    isOnBookToo: toCents(partsOf(entry).onBook.stake) > 0,
  }
}

function resultOf(entry: PortfolioEntry): SettledResult {
  const { cash_from_sales = 0, winnings = 0, position = 0, result_ind } = entry
  // Whoever sold everything before the end has neither won nor lost by the result.
  if (cash_from_sales > 0 && winnings === 0 && position <= DUST) return 'sold'
  if (result_ind === 'win') return 'won'
  return result_ind === 'draw' ? 'push' : 'lost'
}

export const RESULT_WORDS: Record<SettledResult, string> = {
  won: 'Won',
  lost: 'Lost',
  push: 'Push',
  sold: 'Sold',
}
