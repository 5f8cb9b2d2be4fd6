import type { BoardContest, ContestType, SportsEvent } from '@quorvex/api'
import { boardQuery, fetchGames } from '@quorvex/exchange/board'
import { gameStatus } from '@quorvex/exchange/schedule'
import { useApi } from '@quorvex/frame/session'
import { keepPreviousData, useQueries, useQuery } from '@tanstack/react-query'

export type GameStatus = {
  live: boolean
  /** Finished or called off. */
  closed: boolean
  period?: string
}

type Game = { id: string; type: ContestType }

/** Fetches the titles, teams and athletes of games, keyed by the game's id as a string. */
export function useContestBoards(games: Game[]) {
  const { ready } = useApi()
  const reads = useQueries({
    queries: games.map(({ id, type }) => ({
      ...boardQuery({ contest_id: id, contest_type: type }),
      enabled: ready && id !== '',
      staleTime: 60_000,
      meta: { silent: true },
    })),
  })
  return new Map<string, BoardContest>(
    reads.flatMap(({ data }) => {
      const [contest] = data?.contests ?? []
      return contest ? [[String(contest.contest_id), contest] as const] : []
    }),
  )
}

/** Fetches which games are live or closed, keyed by the game's id as a string. */
export function useContestStatuses(games: Game[]): Map<string, GameStatus> {
  return new Map([...useGameEvents(games)].map(([id, event]) => [id, gameStatus(event)]))
}

/** Fetches the schedule's records of games and matches, keyed by their id as a string. */
export function useGameEvents(games: Game[]): Map<string, SportsEvent> {
  const { data = [] } = useGamesQuery(games)
  return new Map(data.map(event => [String(event.event_id), event]))
}

export function useGamesQuery(games: Game[]) {
  const { ready } = useApi()
  const ids = [...new Set(games.map(({ id }) => id))].sort((one, other) => (one < other ? -1 : 1))
  return useQuery({
    queryKey: ['pickboard', 'events', ids.join(',')],
    queryFn: () => readEvents(games),
    enabled: ready && ids.length > 0,
    staleTime: 30_000,
    placeholderData: keepPreviousData,
    meta: { silent: true },
  })
}

async function readEvents(games: Game[]): Promise<SportsEvent[]> {
  const types = [...new Set(games.map(({ type }) => type))]
  const reads = types.map(type =>
    fetchGames(type, [...new Set(games.filter(game => game.type === type).map(({ id }) => id))]),
  )
  return (await Promise.all(reads)).flat()
}
