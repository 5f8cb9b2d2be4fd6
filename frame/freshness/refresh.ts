import type { Query, QueryClient, QueryKey } from '@tanstack/react-query'

/** Reads that began in this very moment: whatever else the same message changes, they bring it too. */
const justBegun = new WeakSet<Query>()

/**
 * Reads an entry anew after a change. A read under way may bring an older answer, but cancelling it at
 * each change would keep a busy entry from ever arriving: it ends first, and one more read follows for
 * all that changed meanwhile. What stays good until then isn't marked as stale while it's on the screen.
 */
export async function refresh(
  queryClient: QueryClient,
  queryKey: QueryKey,
  { staysGood = false } = {},
): Promise<void> {
  const entry = { queryKey, exact: true }
  const query = queryClient.getQueryCache().find(entry)
  const readAnew = () =>
    staysGood && query?.isActive()
      ? queryClient.refetchQueries(entry, { cancelRefetch: false })
      : queryClient.invalidateQueries(entry, { cancelRefetch: false })
  if (!query || justBegun.has(query)) return readAnew()
  if (query.state.fetchStatus === 'fetching') {
    await readAnew()
  } else {
    justBegun.add(query)
    queueMicrotask(() => justBegun.delete(query))
  }
  await readAnew()
}
