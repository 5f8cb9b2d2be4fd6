import { type PlayerRecordKey, signedOutKey } from '@quorvex/frame/freshness'
import { FEED_QUERY_OPTIONS } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { type UseQueryOptions, useInfiniteQuery, useQuery } from '@tanstack/react-query'

type AccountQueryOptions<Data, View> = Omit<UseQueryOptions<Data, Error, View>, 'queryKey'> & {
  queryKey: PlayerRecordKey
  enabled?: boolean
}

/**
 * Queries the player's own data. It fetches and returns data only while a player is signed in. After a
 * sign-out it uses a key under which nothing is cached, so a late response for the last player never shows.
 */
export function useAccountQuery<Data, View = Data>(options: AccountQueryOptions<Data, View>) {
  const { authenticated } = useApi()
  return useQuery({
    ...options,
    queryKey: authenticated ? options.queryKey : signedOutKey(options.queryKey),
    enabled: authenticated && options.enabled !== false,
    // The placeholder could be the data of a player who has signed out.
    placeholderData: authenticated ? options.placeholderData : undefined,
  })
}

/** A page of a list, with the cursor of the next page. The last page has none. */
type Page = { next_cursor?: string | null }

type AccountPagesOptions<Data extends Page> = {
  queryKey: PlayerRecordKey
  /** Fetches the page at the cursor, or the first page without one. */
  fetchPage: (cursor: string | undefined) => Promise<Data>
  /** Whether visitors can read the list too. Players get it with more details, such as whom they follow. */
  isPublic?: boolean
  enabled?: boolean
  staleTime?: number
  refetchInterval?: number
  meta?: { silent?: boolean }
}

/**
 * Queries a list of the player's own data, page by page. It isn't refetched when the player returns to the
 * app, so that the rows they are reading don't move.
 */
export function useAccountPages<Data extends Page>({
  queryKey,
  fetchPage,
  isPublic = false,
  enabled = true,
  ...options
}: AccountPagesOptions<Data>) {
  const { ready, authenticated } = useApi()
  return useInfiniteQuery({
    ...FEED_QUERY_OPTIONS,
    ...options,
    queryKey: authenticated ? queryKey : signedOutKey(queryKey),
    queryFn: ({ pageParam }) => fetchPage(pageParam),
    initialPageParam: undefined as string | undefined,
    getNextPageParam: ({ next_cursor }) => next_cursor ?? undefined,
    enabled: (authenticated || (isPublic && ready)) && enabled,
  })
}
