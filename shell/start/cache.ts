import { makeQueryClient } from '@quorvex/frame/queries'
import type { QueryClient } from '@tanstack/react-query'

let filled: QueryClient | undefined

/** A cache to fill before the app is here. */
export function cacheAhead(): QueryClient {
  filled ??= makeQueryClient()
  return filled
}

/** The app's cache, with what has been read ahead. */
export function appCache(): QueryClient {
  return filled ?? makeQueryClient()
}
