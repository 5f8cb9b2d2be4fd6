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
  const invalidate = () => queryClient.invalidateQueries(entry, { cancelRefetch: false })
  const query = queryClient.getQueryCache().find(entry)
  if (!query || justBegun.has(query)) return invalidate()
  if (query.state.fetchStatus === 'fetching') {
    await invalidate()
    // What couldn't be read is asked for until it comes: its page says so, rather than wait once more.
    const { error } = query.state
    if (error && mayPass(error)) return
  } else {
    justBegun.add(query)
    queueMicrotask(() => justBegun.delete(query))
  }
  await invalidate()
}
