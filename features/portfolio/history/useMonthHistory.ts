import { getPortfolioHistoryV2, type MarketType } from '@quorvex/api'
import { toSettledRow } from '@quorvex/exchange/holdings'
import { useApi } from '@quorvex/frame/session'
import { skipToken, useInfiniteQuery } from '@tanstack/react-query'
import { useEffect } from 'react'
import { monthWindow } from './months'

const PAGE_SIZE = 100

/**
 * Returns all positions that settled in a month. All pages are loaded automatically, because the totals of a
 * part of the month would be wrong. Loads nothing until the market type is known.
 */
export function useMonthHistory(market_type: MarketType | undefined, month: Date) {
  const { ready, authenticated } = useApi()
  const { from, to } = monthWindow(month)
  const history = useInfiniteQuery({
    queryKey: ['portfolioHistory', market_type, from],
    queryFn: market_type
      ? ({ pageParam: cursor }) =>
          getPortfolioHistoryV2({ market_type, from, to, cursor, limit: PAGE_SIZE })
      : skipToken,
    initialPageParam: undefined as string | undefined,
    getNextPageParam: ({ pagination }) =>
      (pagination?.has_more && pagination.next_cursor) || undefined,
    enabled: ready && authenticated,
    staleTime: 60_000,
  })

  const { data, hasNextPage, isFetching, isError, fetchNextPage } = history
  useEffect(() => {
    if (data && hasNextPage && !isFetching && !isError) void fetchNextPage()
  }, [data, hasNextPage, isFetching, isError, fetchNextPage])

  const isComplete = data !== undefined && !hasNextPage
  return {
    rows: data?.pages.flatMap(({ entries = [] }) => entries.map(toSettledRow)) ?? [],
    status: isComplete ? 'loaded' : isError && !isFetching ? 'failed' : 'loading',
    refetch: history.refetch,
  } as const
}
