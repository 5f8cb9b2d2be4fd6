import {
  type ContestType,
  getBulkEvents,
  getOrderbookDepth,
  type OrderBookDepth,
  type OrderBookLevel,
  type OrderContextHash,
  type SportsEvent,
} from '@quorvex/api'
import { netOwnBids, type OwnInContest, ownOrdersOn, useOwnOrdersIn } from '@quorvex/exchange/books'
import { readOutcomeKey } from '@quorvex/exchange/outcomes'
import { useRoom } from '@quorvex/frame/realtime'
import { useApi } from '@quorvex/frame/session'
import { type QueryClient, queryOptions, useQuery, useQueryClient } from '@tanstack/react-query'

/** Dollars that wait at one price. */
export type BookLevel = { price: number; size: number }

/**
 * What others offer and bid in one outcome's order book, best price first, live while the caller is on
 * the screen.
 */
export function useOrderbook(hash: OrderContextHash | undefined) {
  const { ready } = useApi()
  useRoom('orderbook', hash)
  const own = useOwnOrdersIn(readOutcomeKey(hash ?? '').contestId)
  return useQuery({ ...orderbookQuery(hash, own), enabled: ready && Boolean(hash) })
}

export function orderbookQuery(hash: OrderContextHash = '', own: OwnInContest = {}) {
  const { offers, bids } = ownOrdersOn(hash, own)
  return queryOptions({
    queryKey: ['orderbook', hash || 'none'],
    queryFn: () => getOrderbookDepth(hash),
    select: (depth: OrderBookDepth) => ({
      levels: netOwnBids(readLevels(depth.levels), offers),
      bids: netOwnBids(readLevels(depth.bids), bids),
    }),
    staleTime: 10_000,
  })
}

/** How a game of two teams stands. Of a match or a tournament there is nothing to read. */
export function useContestEvent(contestId: string | undefined, contestType: ContestType = 'team') {
  const { ready } = useApi()
  const queryClient = useQueryClient()
  return useQuery({
    queryKey: ['contest', 'event', contestId ?? 'none'],
    queryFn: () => getBulkEvents({ attribute: 'event_id', values: [contestId ?? ''] }),
    select: ({ events = [] }) => events[0],
    enabled: ready && Boolean(contestId) && contestType === 'team',
    staleTime: 60_000,
    placeholderData: () => seededGame(queryClient, contestId),
    meta: { silent: true },
  })
}

/** A game opened from a list stands as it does there until its own record is here. */
function seededGame(queryClient: QueryClient, contestId: string | undefined) {
  const lists = [['popular', 'events'] as const, ['schedule', 'events'] as const].flatMap(
    queryKey => queryClient.getQueriesData<{ events?: SportsEvent[] }>({ queryKey }),
  )
  const event = lists
    .flatMap(([, list]) => list?.events ?? [])
    .find(({ event_id }) => String(event_id) === contestId)
  return event && { events: [event] }
}

function readLevels(levels: OrderBookLevel[] = []): BookLevel[] {
  return levels.map(({ price, size }) => ({ price, size: size ?? 0 }))
}
