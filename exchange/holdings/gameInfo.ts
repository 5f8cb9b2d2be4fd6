import type { ContestType, Id, SportsEvent } from '@quorvex/api'
import { fetchGames } from '@quorvex/exchange/board'
import { useAccountQuery, withCachedFallback } from '@quorvex/frame/player'
import { keepPreviousData } from '@tanstack/react-query'

/** Identifies a contest. Without a type, it is a game. */
type GameRef = { event_id?: Id; event_type?: ContestType }

export type PortfolioEventInfo = {
  id: Id
  /** Missing for games, which are named after their teams. */
  title?: string
  event?: SportsEvent
  scheduled?: string
  status?: string
}

/** Returns a key that includes the type, because a game and a tournament may have the same id. */
export function gameKey({ event_type = 'team', event_id }: GameRef): string | undefined {
  return event_id ? `${event_type}:${event_id}` : undefined
}

export function gameTitleFrom(info: PortfolioEventInfo | undefined, id: Id | undefined): string {
  const { away, home } = info?.event ?? {}
  const awayName = away?.name || away?.market_name
  const homeName = home?.name || home?.market_name
  return info?.title || (awayName && homeName ? `${awayName} @ ${homeName}` : `Contest ${id}`)
}

/** Fetches the teams, titles, start times and statuses of the entries' contests. Returns them by `gameKey`. */
export function useEventsForPortfolio(entries: GameRef[]): Map<string, PortfolioEventInfo> {
  const games = useContestInfo(entries, 'team', 'events')
  const tournaments = useContestInfo(entries, 'tournament', 'tournaments')
  const matches = useContestInfo(entries, 'match', 'matches')
  return new Map([...games, ...tournaments, ...matches])
}

/**
 * Fetches all contests of one type with one request. If it fails, only names are missing, so no toast reports
 * it.
 */
function useContestInfo(
  entries: GameRef[],
  type: ContestType,
  name: string,
): [string, PortfolioEventInfo][] {
  const ids = idsOf(entries, type)
  const { data = [] } = useAccountQuery({
    queryKey: ['portfolio', 'contests', name, ids.join(',')],
    queryFn: context => withCachedFallback(() => fetchGames(type, ids), context),
    enabled: ids.length > 0,
    staleTime: 300_000,
    // Another contest in the list changes the query key. The names shown so far stay while it loads.
    placeholderData: keepPreviousData,
    meta: { silent: true },
  })
  return data.map(event => [`${type}:${event.event_id}`, infoOf(type, event)])
}

function infoOf(type: ContestType, event: SportsEvent): PortfolioEventInfo {
  const { event_id: id, title, scheduled_datetime: scheduled, status } = event
  const info = { id, scheduled, status }
  return type === 'team' ? { ...info, event } : { ...info, title }
}

function idsOf(entries: GameRef[], type: ContestType): string[] {
  const ids = entries
    .filter(({ event_type = 'team' }) => event_type === type)
    .flatMap(({ event_id }) => (event_id ? String(event_id) : []))
  return [...new Set(ids)].sort((one, other) => (one < other ? -1 : 1))
}
