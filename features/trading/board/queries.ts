import {
  type ContestType,
  getBulkEvents,
  getOrderbookDepth,
  type OrderBookLevel,
  type OrderContextHash,
} from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { useQuery } from '@tanstack/react-query'

/** Dollars that wait at one price. */
export type BookLevel = { price: number; size: number }

/**
 * One outcome's order book, best price first. `useOrderbookRealtime` keeps it live for as long as a
 * screen shows it.
 */
export function useOrderbook(hash: OrderContextHash | undefined) {
  const { ready } = useApi()
  return useQuery({
    queryKey: ['orderbook', hash ?? 'none'],
    queryFn: () => getOrderbookDepth(hash ?? ''),
    select: ({ levels, bids }) => ({ levels: readLevels(levels), bids: readLevels(bids) }),
    enabled: ready && Boolean(hash),
    staleTime: 10_000,
  })
}

/** The sports event of a game. Matches and tournaments have none. */
export function useContestEvent(contestId: string | undefined, contestType: ContestType = 'team') {
  const { ready } = useApi()
  return useQuery({
    queryKey: ['contest', 'event', contestId ?? 'none'],
    queryFn: () => getBulkEvents({ attribute: 'event_id', values: contestId ? [contestId] : [] }),
    select: answer => answer.events?.[0],
    enabled: ready && Boolean(contestId) && contestType === 'team',
    staleTime: 60_000,
    // Scores and statuses come with this read alone.
    refetchInterval: 30_000,
    meta: { silent: true },
  })
}

function readLevels(levels: OrderBookLevel[] = []): BookLevel[] {
  return levels.map(({ price, size }) => ({ price: Number(price), size: Number(size) || 0 }))
}
