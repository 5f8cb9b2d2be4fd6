import { makeQueryClient } from '@quorvex/frame/queries'
import type { QueryClient } from '@tanstack/react-query'

let filled: QueryClient | undefined

/** Returns the query cache for data that is fetched before the app has loaded. */
export function cacheAhead(): QueryClient {
  filled ??= makeQueryClient()
  return filled
}

/** Returns the app's query cache, which includes the data fetched before. */
export function appCache(): QueryClient {
  return filled ?? makeQueryClient()
}
