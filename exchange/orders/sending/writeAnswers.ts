import type { MarketType, OrderContextHash, PortfolioEntry } from '@quorvex/api'
import { patchEntries } from '@quorvex/exchange/books'
import type { QueryClient } from '@tanstack/react-query'

/** What an action on an order answers: the outcome's entry after it, null once there is none. */
type EntryAnswer = {
  order_context_hash?: OrderContextHash
  portfolio_entry?: PortfolioEntry | null
}

/** Brings the answers to one action of the player's own into the books, ahead of the next read. */
export function writeAnswers(queryClient: QueryClient, answers: EntryAnswer[], unit?: MarketType) {
  const changes = answers.flatMap(({ portfolio_entry: entry = null, order_context_hash }) => {
    const hash = entry?.order_context_hash ?? order_context_hash
    return hash ? { hash, entry, unit } : []
  })
  patchEntries(queryClient, changes)
}
