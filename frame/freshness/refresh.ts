import type { Query, QueryClient, QueryKey } from '@tanstack/react-query'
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
  if (query && !justBegun.has(query)) {
    query.invalidate()
    // Its state doesn't tell: a try of the app's own looks idle.
    const underWay = query.promise
    if (underWay) {
      const failure: unknown = await underWay.then(
        () => undefined,
        reason => reason,
      )
      // What couldn't be read is asked for until it comes: its page says so, rather than wait once more.
      if (failure && mayPass(failure)) return
    } else {
      justBegun.add(query)
      queueMicrotask(() => justBegun.delete(query))
    }
  }
  await queryClient.invalidateQueries(entry, { cancelRefetch: false })
}
