import { type OwnKey, signedOutKey } from '@quorvex/frame/freshness'
import { FEED_QUERY_OPTIONS } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { type UseQueryOptions, useInfiniteQuery, useQuery } from '@tanstack/react-query'

type AccountQueryOptions<Answer, View> = Omit<UseQueryOptions<Answer, Error, View>, 'queryKey'> & {
  queryKey: OwnKey
  enabled?: boolean
}

/**
 * A read of the player's own data: it runs, and has data, only while someone is signed in. Signed
 * out it looks at an entry that nothing fills, so an answer that comes too late never shows.
 */
export function useAccountQuery<Answer, View = Answer>(options: AccountQueryOptions<Answer, View>) {
  const { authenticated } = useApi()
  return useQuery({
    ...options,
    queryKey: authenticated ? options.queryKey : signedOutKey(options.queryKey),
    enabled: authenticated && options.enabled !== false,
    // The last player's answer would stand in for the next one's.
    placeholderData: authenticated ? options.placeholderData : undefined,
  })
}

/** What one page of a list says about the next: the last names none. */
type Page = { next_cursor?: string | null }

type AccountPagesOptions<Answer extends Page> = {
  queryKey: OwnKey
  /** Reads the page behind the cursor; the first without one. */
  readPage: (cursor: string | undefined) => Promise<Answer>
  /** Also for visitors, who see it without the marks that a player finds in it. */
  isPublic?: boolean
  enabled?: boolean
  staleTime?: number
  refetchInterval?: number
  meta?: { silent?: boolean }
}

/** A list of the player's own, page by page. A return to the app leaves what is being read in place. */
export function useAccountPages<Answer extends Page>({
  queryKey,
  readPage,
  isPublic = false,
  enabled = true,
  ...options
}: AccountPagesOptions<Answer>) {
  const { ready, authenticated } = useApi()
  return useInfiniteQuery({
    ...FEED_QUERY_OPTIONS,
    ...options,
    queryKey: authenticated ? queryKey : signedOutKey(queryKey),
    queryFn: ({ pageParam }) => readPage(pageParam),
    initialPageParam: undefined as string | undefined,
    getNextPageParam: ({ next_cursor }) => next_cursor ?? undefined,
    enabled: (authenticated || (isPublic && ready)) && enabled,
  })
}
