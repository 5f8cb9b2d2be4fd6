import {
  type ContestType,
  getBulkEvents,
  getBulkMatches,
  getOrderbookDepth,
  type OrderBookLevel,
  type OrderContextHash,
  type SportsEvent,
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

/** How a game or a match stands. Tournaments tell nothing of the kind. */
export function useContestEvent(contestId: string | undefined, contestType: ContestType = 'team') {
  const { ready } = useApi()
  return useQuery({
    queryKey: ['contest', 'event', contestId ?? 'none'],
    queryFn: () => readEvent(contestId ?? '', contestType),
    select: event => event ?? undefined,
    enabled: ready && Boolean(contestId) && contestType !== 'tournament',
    staleTime: 60_000,
    // Scores and statuses come with this read alone.
    refetchInterval: 30_000,
    meta: { silent: true },
  })
}

/** Null, not nothing, where the service knows no such contest: that is an answer too. */
async function readEvent(contestId: string, type: ContestType): Promise<SportsEvent | null> {
  if (type !== 'match') {
    const { events } = await getBulkEvents({ attribute: 'event_id', values: [contestId] })
    return events?.[0] ?? null
  }
  const { matches } = await getBulkMatches({ attribute: 'match_id', values: [contestId] })
  const [match] = matches ?? []
  if (!match) return null
  const { match_id: event_id, away_score, home_score, ...standing } = match
  return { ...standing, event_id, away_team_score: away_score, home_team_score: home_score }
}

function readLevels(levels: OrderBookLevel[] = []): BookLevel[] {
  return levels.map(({ price, size }) => ({ price: Number(price), size: Number(size) || 0 }))
}
