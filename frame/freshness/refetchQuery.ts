import { CancelledError, type Query, type QueryClient, type QueryKey } from '@tanstack/react-query'
import { isTransient } from './retries'

/**
 * Queries whose refetch has started in the current task. If the same message changes
 * them again, that refetch covers it.
 */
const justStarted = new WeakSet<Query>()

/**
 * Refetches a query after a change. A fetch in flight may return older data, but if each change
 * cancelled it, a record that changes often would never load. So that fetch ends first, and then a
 * single refetch covers all changes since.
 */
export async function refetchQuery(queryClient: QueryClient, queryKey: QueryKey): Promise<void> {
  const filter = { queryKey, exact: true }
  const query = queryClient.getQueryCache().find(filter)
  if (query?.promise && !justStarted.has(query)) {
    query.invalidate()
    const failure: unknown = await query.promise.then(
      () => undefined,
      reason => reason,
    )
    // After a temporary failure, `retryFailedQueries` fetches again in the background, while the page shows
    // the error. So don't fetch here too.
    if (failure && isTransient(failure)) return
    // An optimistic update of the balance has cancelled the fetch. Until that payment has gone through, a
    // refetch would return the old balance again.
    if (failure instanceof CancelledError && failure.revert) return
  } else if (query) {
    justStarted.add(query)
    queueMicrotask(() => justStarted.delete(query))
  }
  await queryClient.invalidateQueries(filter, { cancelRefetch: false })
}
