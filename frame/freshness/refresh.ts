import type { QueryClient, QueryKey } from '@tanstack/react-query'

/**
 * Reads an entry anew after a change. A read under way may bring an older answer, but cancelling it at
 * each change would keep a busy entry from ever arriving: it ends first, and one more read follows for
 * all that changed meanwhile.
 */
export async function refresh(queryClient: QueryClient, queryKey: QueryKey): Promise<void> {
  const entry = { queryKey, exact: true }
  const invalidate = () => queryClient.invalidateQueries(entry, { cancelRefetch: false })
  if (queryClient.isFetching(entry) > 0) await invalidate()
  await invalidate()
}
