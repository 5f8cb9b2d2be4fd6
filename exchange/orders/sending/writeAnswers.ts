import type { MarketType, OrderContextHash, PortfolioEntry } from '@quorvex/api'
import { patchEntry } from '@quorvex/exchange/books'
import type { QueryClient } from '@tanstack/react-query'

/** What an action on an order answers: the outcome's entry after it, null once there is none. */
type EntryAnswer = {
  order_context_hash?: OrderContextHash
  portfolio_entry?: PortfolioEntry | null
}

/** Brings the answers to the player's own action into the books, ahead of the next read. */
export function writeAnswers(queryClient: QueryClient, answers: EntryAnswer[], unit?: MarketType) {
  for (const { order_context_hash, portfolio_entry = null } of answers) {
    if (order_context_hash) patchEntry(queryClient, order_context_hash, portfolio_entry, unit)
  }
}
