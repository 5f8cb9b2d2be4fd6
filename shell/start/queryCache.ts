import { makeQueryClient } from '@quorvex/frame/queries'
import type { QueryClient } from '@tanstack/react-query'

let queryClient: QueryClient | undefined

/** Returns the query cache for data that is fetched before the app has loaded. */
export function earlyCache(): QueryClient {
  queryClient ??= makeQueryClient()
  return queryClient
}

/** Returns the app's query cache, which includes the data fetched before. */
export function appCache(): QueryClient {
  return queryClient ?? makeQueryClient()
}
