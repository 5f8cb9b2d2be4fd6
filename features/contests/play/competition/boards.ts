import { type BoardContest, type ContestType, getBulkEvents, type Id } from '@quorvex/api'
import { boardQuery } from '@quorvex/exchange/board'
import { gameStatus } from '@quorvex/exchange/schedule'
import { useApi } from '@quorvex/frame/session'
import { useQueries, useQuery } from '@tanstack/react-query'

export type GameStatus = {
  live: boolean
  /** Over, or called off. */
  closed: boolean
  period?: string
}

/** The titles, teams and athletes of games, by the text of their ids. */
export function useContestBoards(games: { id: string; type: ContestType }[]) {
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

/** Which games have started or are over, by the text of their ids. */
export function useContestStatuses(ids: Id[]): Map<string, GameStatus> {
  const { ready } = useApi()
  const values = [...new Set(ids.map(String))].sort((one, other) => (one < other ? -1 : 1))
  const { data } = useQuery({
    queryKey: ['pickboard', 'events', values.join(',')],
    queryFn: () => getBulkEvents({ attribute: 'event_id', values }),
    enabled: ready && values.length > 0,
    staleTime: 30_000,
    // A game that starts takes no more picks.
    refetchInterval: 30_000,
    meta: { silent: true },
  })
  return new Map((data?.events ?? []).map(event => [String(event.event_id), gameStatus(event)]))
}
