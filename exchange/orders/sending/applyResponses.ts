import type { MarketType, OrderContextHash, PortfolioEntry } from '@quorvex/api'
import { patchEntries } from '@quorvex/exchange/books'
import type { QueryClient } from '@tanstack/react-query'

/**
 * The response to an action on an order, with the outcome's new portfolio entry. Null if the player has
 * nothing left there.
 */
type EntryResponse = {
  order_context_hash?: OrderContextHash
  portfolio_entry?: PortfolioEntry | null
}

/** Applies the responses to an action of the player to the cached portfolio, before the refetch. */
export function applyResponses(
  queryClient: QueryClient,
  responses: EntryResponse[],
  marketType?: MarketType,
) {
  const changes = responses.flatMap(({ portfolio_entry: entry = null, order_context_hash }) => {
    const hash = entry?.order_context_hash ?? order_context_hash
    return hash ? { hash, entry, marketType } : []
  })
  patchEntries(queryClient, changes)
}
