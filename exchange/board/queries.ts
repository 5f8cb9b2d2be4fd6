import {
  type ContestType,
  getOrderbookDepth,
  type OrderBookDepth,
  type OrderBookLevel,
  type OrderContextHash,
  type SportsEvent,
} from '@quorvex/api'
import {
  type OwnOrdersByBook,
  ownOrdersOn,
  subtractOwnOrders,
  useOwnOrdersIn,
} from '@quorvex/exchange/books'
import { parseOutcomeKey } from '@quorvex/exchange/outcomes'
import { gameStatus } from '@quorvex/exchange/schedule'
import { useRoom } from '@quorvex/frame/realtime'
import { useApi } from '@quorvex/frame/session'
import { type QueryClient, queryOptions, useQuery, useQueryClient } from '@tanstack/react-query'
import { useDeferredValue } from 'react'
import { fetchGames } from './fetchGames'
import { useLiveGames } from './useLiveGames'

/** The open orders at one price. `size` is their sum in dollars. */
export type BookLevel = { price: number; size: number }

/**
 * Returns what other players offer and bid in an outcome's order book, best price first. Pushes keep it
 * current while the caller is mounted.
 */
export function useOrderbook(hash: OrderContextHash | undefined) {
  const { ready } = useApi()
  useRoom('orderbook', hash)
  const ownOrders = useOwnOrdersIn(parseOutcomeKey(hash ?? '').contestId)
  return useQuery({ ...orderbookQuery(hash, ownOrders), enabled: ready && Boolean(hash) })
}

export function orderbookQuery(hash: OrderContextHash = '', ownOrders: OwnOrdersByBook = {}) {
  const { offers, bids } = ownOrdersOn(hash, ownOrders)
  return queryOptions({
    queryKey: ['orderbook', hash || 'none'],
    queryFn: () => getOrderbookDepth(hash),
    select: (depth: OrderBookDepth) => ({
      levels: subtractOwnOrders(toBookLevels(depth.levels), offers),
      bids: subtractOwnOrders(toBookLevels(depth.bids), bids),
    }),
    staleTime: 10_000,
  })
}

/**
 * Returns a game with its score and status. For a match or a tournament, only the title, start time and
 * status are known.
 */
export function useContestEvent(contestId: string | undefined, contestType: ContestType = 'team') {
  const { ready } = useApi()
  const queryClient = useQueryClient()
  const isGame = contestType === 'team'
  const id = contestId ?? 'none'
  return useQuery({
    queryKey: isGame ? ['contest', 'event', id] : ['contest', 'state', id, contestType],
    queryFn: async () => ({ events: await fetchGames(contestType, [id]) }),
    select: ({ events }) => events[0],
    enabled: ready && Boolean(contestId),
    staleTime: 60_000,
    initialData: () => (isGame ? findCachedGame(queryClient, contestId) : undefined),
    initialDataUpdatedAt: 0,
    meta: { silent: true },
  })
}

/**
 * Whether an outcome takes no more orders, because its game, match or tournament is over, postponed or
 * cancelled. Pushes keep this current while the caller is mounted.
 */
export function useIsClosed(hash: OrderContextHash): boolean {
  const { contestId, contestType } = parseOutcomeKey(hash)
  // Deferred, so that an order ticket renders before it subscribes and fetches.
  const watchedId = useDeferredValue(contestId, '')
  useLiveGames(watchedId ? [{ contest_id: watchedId }] : [])
  return gameStatus(useContestEvent(watchedId || undefined, contestType as ContestType).data).closed
}

/**
 * Finds the game in a cached list, such as the one it was opened from. It is shown until the game's own fetch
 * succeeds.
 */
function findCachedGame(
  queryClient: QueryClient,
  contestId: string | undefined,
): { events: SportsEvent[] } | undefined {
  const lists = [['popular', 'events'] as const, ['schedule', 'events'] as const].flatMap(
    queryKey => queryClient.getQueriesData<{ events?: SportsEvent[] }>({ queryKey }),
  )
  const event = lists
    .flatMap(([, list]) => list?.events ?? [])
    .find(({ event_id }) => String(event_id) === contestId)
  return event && { events: [event] }
}

function toBookLevels(levels: OrderBookLevel[] = []): BookLevel[] {
  return levels.map(({ price, size }) => ({ price, size: size ?? 0 }))
}
