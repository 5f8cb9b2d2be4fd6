import type { ContestType, Id, SportsEvent } from '@quorvex/api'
import { readGames } from '@quorvex/exchange/board'
import { keepingKnown, useAccountQuery } from '@quorvex/frame/player'
import { keepPreviousData } from '@tanstack/react-query'

/** What names a contest; without a type it is a game. */
type GameRef = { event_id?: Id; event_type?: ContestType }

export type PortfolioEventInfo = {
  id: Id
  /** Games are named by their teams. */
  title?: string
  event?: SportsEvent
  scheduled?: string
  status?: string
}

/** Tells a game from a tournament with the same id. */
export function gameKey({ event_type = 'team', event_id }: GameRef): string | undefined {
  return event_id ? `${event_type}:${event_id}` : undefined
}

export function gameTitleFrom(info: PortfolioEventInfo | undefined, id: Id | undefined): string {
  const { away, home } = info?.event ?? {}
  const awayName = away?.name || away?.market_name
  const homeName = home?.name || home?.market_name
  return info?.title || (awayName && homeName ? `${awayName} @ ${homeName}` : `Contest ${id}`)
}

/** What is known of the entries' contests, by contest key. */
export function useEventsForPortfolio(entries: GameRef[]): Map<string, PortfolioEventInfo> {
  const games = useLookup(entries, 'team', 'events')
  const tournaments = useLookup(entries, 'tournament', 'tournaments')
  const matches = useLookup(entries, 'match', 'matches')
  return new Map([...games, ...tournaments, ...matches])
}

/** All contests of a type at once. A failure costs only names, so it is not told. */
function useLookup(
  entries: GameRef[],
  type: ContestType,
  name: string,
): [string, PortfolioEventInfo][] {
  const ids = idsOf(entries, type)
  const { data = [] } = useAccountQuery({
    queryKey: ['portfolio', 'contests', name, ids.join(',')],
    queryFn: context => keepingKnown(() => readGames(type, ids), context),
    enabled: ids.length > 0,
    staleTime: 300_000,
    // A list that grows keeps the names it has shown.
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
