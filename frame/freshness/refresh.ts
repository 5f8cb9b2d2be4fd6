import { CancelledError, type Query, type QueryClient, type QueryKey } from '@tanstack/react-query'
import { mayPass } from './missing'

/** Reads that began in this very moment: whatever else the same message changes, they bring it too. */
const justBegun = new WeakSet<Query>()

/**
 * Reads an entry anew after a change. A read under way may bring an older answer, but cancelling it at
 * each change would keep a busy entry from ever arriving: it ends first, and one more read follows for
 * all that changed meanwhile.
 */
export async function refresh(queryClient: QueryClient, queryKey: QueryKey): Promise<void> {
  const entry = { queryKey, exact: true }
  const query = queryClient.getQueryCache().find(entry)
  if (query?.promise && !justBegun.has(query)) {
    query.invalidate()
    const failure: unknown = await query.promise.then(
      () => undefined,
      reason => reason,
    )
    // What couldn't be read is asked for until it comes: its page says so, rather than wait once more.
    if (failure && mayPass(failure)) return
    // Taken back for a payment: before that has gone through, the answer would be the old one again.
    if (failure instanceof CancelledError && failure.revert) return
  } else if (query) {
    justBegun.add(query)
    queueMicrotask(() => justBegun.delete(query))
  }
  await queryClient.invalidateQueries(entry, { cancelRefetch: false })
}
