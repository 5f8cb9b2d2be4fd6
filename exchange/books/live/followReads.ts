import type { PortfolioEntry } from '@quorvex/api'
import { hashKey, type QueryClient } from '@tanstack/react-query'
import { differences, type PortfolioBooks } from '../portfolioBooks'
import { PORTFOLIO_KEY } from '../usePortfolio'

const BOOKS = hashKey(PORTFOLIO_KEY)

/**
 * Finds what was traded while no push came through: a read of the books shows more than they held
 * before. The first read has nothing before it, and an entry that is gone may as well have settled.
 */
export function followReads(
  queryClient: QueryClient,
  onChanged: (previous: PortfolioEntry | undefined, next: PortfolioEntry) => void,
): () => void {
  let known = queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)
  return queryClient.getQueryCache().subscribe(event => {
    if (event.query.queryHash !== BOOKS) return
    if (event.type === 'removed') known = undefined
    // Other events come before it, when the query has its new answer already.
    if (event.type !== 'updated' || event.action.type !== 'success') return
    const before = known
    const after: PortfolioBooks = event.query.state.data
    known = after
    // Pushes and the player’s own orders are written by hand.
    if (!before || event.action.manual) return
    for (const { previous, next } of differences(before, after)) {
      if (next) onChanged(previous, next)
    }
  })
}
