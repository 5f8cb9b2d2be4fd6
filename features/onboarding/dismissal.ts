import { storage } from '@quorvex/platform/storage'
import { type QueryClient, queryOptions, useQuery, useQueryClient } from '@tanstack/react-query'

const STORAGE_KEY = 'welcome_strip_dismissed'

const dismissalQuery = queryOptions({
  queryKey: ['device', STORAGE_KEY],
  queryFn: async () => (await storage.get(STORAGE_KEY).catch(() => null)) === '1',
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: Number.POSITIVE_INFINITY,
})

/** What stands below the strip needs to know how high it is. */
export function readWelcomeAhead(queryClient: QueryClient): Promise<void> {
  return queryClient.prefetchQuery(dismissalQuery)
}

/** Whether the welcome was waved away. Belongs to the device; unknown until that has been asked. */
export function useDismissal() {
  const queryClient = useQueryClient()
  const { data: dismissed } = useQuery(dismissalQuery)
  const change = (next: boolean) => {
    queryClient.setQueryData(dismissalQuery.queryKey, next)
    const write = next ? storage.set(STORAGE_KEY, '1') : storage.remove(STORAGE_KEY)
    // The choice then holds for this visit.
    write.catch(() => undefined)
  }
  return [dismissed, change] as const
}
