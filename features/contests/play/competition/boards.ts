import { type BoardContest, type ContestType, getBulkEvents } from '@quorvex/api'
import { boardQuery } from '@quorvex/exchange/board'
import { contestStatus } from '@quorvex/exchange/schedule'
import { useApi } from '@quorvex/frame/session'
import { useQueries, useQuery } from '@tanstack/react-query'
import type { GameStatus } from './pickBoard'

type Game = { id: string; type: ContestType }

/** The games' titles, teams and athletes, from the boards that the markets screens read too. */
export function useContestBoards(games: Game[]) {
  const { ready } = useApi()
  const boards = useQueries({
    queries: games.map(({ id, type }) => ({
      ...boardQuery({ contest_id: id, contest_type: type }),
      enabled: ready && id !== '',
      staleTime: 60_000,
      meta: { silent: true },
    })),
  })
  return {
    boards: new Map<string, BoardContest>(
      boards.flatMap(({ data }) => {
        const [contest] = data?.contests ?? []
        return contest ? [[String(contest.contest_id), contest] as const] : []
      }),
    ),
    isReading: boards.some(({ isPending }) => isPending),
  }
}

/** Which games have started or are over. */
export function useContestStatuses(ids: string[]): Map<string, GameStatus> {
  const { ready } = useApi()
  const values = [...new Set(ids)].sort((one, other) => (one < other ? -1 : 1))
  const { data } = useQuery({
    queryKey: ['pickboard', 'events', values.join(',')],
    queryFn: () => getBulkEvents({ attribute: 'event_id', values }),
    enabled: ready && values.length > 0,
    staleTime: 30_000,
    // A game that starts takes no more picks.
    refetchInterval: 30_000,
    meta: { silent: true },
  })
  return new Map((data?.events ?? []).map(event => [String(event.event_id), contestStatus(event)]))
}
