import {
  type ContestType,
  getOrderbookDepth,
  type OrderBookDepth,
  type OrderBookLevel,
  type OrderContextHash,
  type SportsEvent,
} from '@quorvex/api'
import { type OwnInContest, ownOrdersOn, useOwnOrdersIn, withoutOwn } from '@quorvex/exchange/books'
import { readOutcomeKey } from '@quorvex/exchange/outcomes'
import { gameStatus } from '@quorvex/exchange/schedule'
import { useRoom } from '@quorvex/frame/realtime'
import { useApi } from '@quorvex/frame/session'
import { type QueryClient, queryOptions, useQuery, useQueryClient } from '@tanstack/react-query'
import { useDeferredValue } from 'react'
import { readGames } from './readGames'
import { useLiveGames } from './useLiveGames'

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
      levels: withoutOwn(readLevels(depth.levels), offers),
      bids: withoutOwn(readLevels(depth.bids), bids),
    }),
    staleTime: 10_000,
  })
}

/** How a game stands; of a match or a tournament, when it begins and whether it is over. */
export function useContestEvent(contestId: string | undefined, contestType: ContestType = 'team') {
  const { ready } = useApi()
  const queryClient = useQueryClient()
  const isGame = contestType === 'team'
  const id = contestId ?? 'none'
  return useQuery({
    queryKey: isGame ? ['contest', 'event', id] : ['contest', 'state', id, contestType],
    queryFn: async () => ({ events: await readGames(contestType, [id]) }),
    select: ({ events }) => events[0],
    enabled: ready && Boolean(contestId),
    staleTime: 60_000,
    initialData: () => (isGame ? seededGame(queryClient, contestId) : undefined),
    initialDataUpdatedAt: 0,
    meta: { silent: true },
  })
}

/**
 * Whether an outcome takes no orders any more, because its game, match or tournament is over or off. That is heard
 * as it happens, for as long as the caller is on the screen.
 */
export function useIsClosed(hash: OrderContextHash): boolean {
  const { contestId, contestType } = readOutcomeKey(hash)
  // Nothing is asked for before the caller is drawn: tickets show the sooner.
  const watchedId = useDeferredValue(contestId, '')
  useLiveGames(watchedId ? [{ contest_id: watchedId }] : [])
  return gameStatus(useContestEvent(watchedId || undefined, contestType as ContestType).data).closed
}

/** A game opened from a list stands as it does there until its own record is here, or where that can't be read. */
function seededGame(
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

function readLevels(levels: OrderBookLevel[] = []): BookLevel[] {
  return levels.map(({ price, size }) => ({ price, size: size ?? 0 }))
}
