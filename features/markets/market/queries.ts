import { getClosingLine, getTradeHistory, type OrderContextHash } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { useQuery } from '@tanstack/react-query'

const DEFAULT_LIMIT = 200

const MAX_TRADES = 500

type HistoryOptions = { interval?: string; limit?: number }

/** Returns the trades for the chart of the market page. */
export function usePriceHistory(hash: OrderContextHash | undefined) {
  return useTradeHistory(hash, { limit: MAX_TRADES })
}

/** Returns the prices at which an outcome has traded. */
function useTradeHistory(hash: OrderContextHash | undefined, options: HistoryOptions = {}) {
  const { ready } = useApi()
  const { interval = 'raw', limit = DEFAULT_LIMIT } = options
  return useQuery({
    queryKey: ['trade-history', hash, interval, limit],
    queryFn: () => getTradeHistory(hash ?? '', options),
    enabled: ready && Boolean(hash),
    staleTime: 15_000,
    meta: { silent: true },
  })
}

/** Returns the last price before the contest started, or null if nothing was traded. It never changes. */
export function useClosingLine(hash: OrderContextHash | undefined) {
  const { ready } = useApi()
  return useQuery({
    queryKey: ['trades', 'closing', hash ?? 'none'],
    queryFn: () => getClosingLine(hash ?? ''),
    select: answer => answer.closing ?? null,
    enabled: ready && Boolean(hash),
    staleTime: Number.POSITIVE_INFINITY,
  })
}
