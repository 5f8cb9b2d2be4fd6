import type { Id, PortfolioEntry } from '@quorvex/api'
import type { QueryClient } from '@tanstack/react-query'
import type { EntryChange } from './live/changes'
import type { PortfolioBooks } from './portfolioBooks'
import { narrateOutcome } from './toasts'
import { PORTFOLIO_KEY } from './usePortfolio'

/**
 * Suppresses the toasts about the outcomes of these orders, as `narrateOutcome` does for one outcome. Call it
 * before sending the player's action, because the push about it may arrive before its response.
 */
export function narrateOrders(
  queryClient: QueryClient,
  orderIds: Id[],
  only?: EntryChange['kind'],
): () => void {
  const books = queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)
  const releases = entriesWithOrders(books, orderIds).map(entry =>
    narrateOutcome(entry.order_context_hash, only),
  )
  return () => {
    for (const release of releases) release()
  }
}

function entriesWithOrders(books: PortfolioBooks | undefined, orderIds: Id[]): PortfolioEntry[] {
  const ids = new Set(orderIds.map(String))
  return Object.values(books ?? {})
    .flatMap(book => Object.values(book))
    .filter(entry => ordersOf(entry).some(({ order_id }) => ids.has(String(order_id))))
}

function ordersOf(entry: PortfolioEntry): { order_id: Id }[] {
  const { resting_buy_orders = [], resting_sell_orders = [], h2h_challenges = [] } = entry
  return [...resting_buy_orders, ...resting_sell_orders, ...h2h_challenges]
}
