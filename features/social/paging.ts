import { FEED_QUERY_OPTIONS } from '@quorvex/frame/queries'

/** For lists that the service hands out page by page. */
export const PAGED_QUERY_OPTIONS = {
  ...FEED_QUERY_OPTIONS,
  initialPageParam: undefined as string | undefined,
  getNextPageParam: ({ next_cursor }: { next_cursor?: string | null }) => next_cursor ?? undefined,
  meta: { silent: true },
}
