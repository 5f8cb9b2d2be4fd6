import type { QueryClient, QueryKey } from '@tanstack/react-query'

/**
 * Gives the way to read an entry anew after a change. A read under way may bring an older answer,
 * but cancelling it at each change would keep a busy entry from ever arriving: it ends first, and
 * one more read follows for all that changed meanwhile.
 */
export function refresher(queryClient: QueryClient, queryKey: QueryKey): () => Promise<void> {
  let isWaiting = false
  const invalidate = () => queryClient.invalidateQueries({ queryKey }, { cancelRefetch: false })

  return async () => {
    if (isWaiting) return
    if (queryClient.isFetching({ queryKey }) > 0) {
      isWaiting = true
      await invalidate()
      isWaiting = false
    }
    await invalidate()
  }
}
