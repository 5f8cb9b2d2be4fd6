import { type BoardContest, type ContestType, getBulkEvents } from '@quorvex/api'
import { boardQuery } from '@quorvex/exchange/board'
import { gameStatus, scheduleGroup } from '@quorvex/exchange/schedule'
import { useSideAnswer } from '@quorvex/frame'
import { useNow } from '@quorvex/frame/dates'
import { useApi } from '@quorvex/frame/session'
import { useQueries, useQuery } from '@tanstack/react-query'
import type { GameStatus } from './pickBoard'

type Game = { id: string; type: ContestType }

/**
 * The games of a contest, as the markets screens and the sports data know them. Their order hangs on
 * it: a page that had to go on without it keeps the order of the contest's own selections.
 */
export function useContestGames(games: Game[]) {
  const { boards, reads } = useGameBoards(games)
  const { statuses, read } = useGameStatuses(games.map(({ id }) => id))
  const answer = useSideAnswer([...reads, read])
  return {
    boards: answer === 'late' ? new Map<string, BoardContest>() : boards,
    statuses,
    isAwaited: answer === 'awaited',
  }
}

/** The games' titles, teams and athletes. */
function useGameBoards(games: Game[]) {
  const { ready } = useApi()
  const reads = useQueries({
    queries: games.map(({ id, type }) => ({
      ...boardQuery({ contest_id: id, contest_type: type }),
      enabled: ready && id !== '',
      staleTime: 60_000,
      meta: { silent: true },
    })),
  })
  return {
    boards: new Map<string, BoardContest>(
      reads.flatMap(({ data }) => {
        const [contest] = data?.contests ?? []
        return contest ? [[String(contest.contest_id), contest] as const] : []
      }),
    ),
    reads,
  }
}

/** Which games have started or are over. */
function useGameStatuses(ids: string[]) {
  const { ready } = useApi()
  const values = [...new Set(ids)].sort((one, other) => (one < other ? -1 : 1))
  const read = useQuery({
    queryKey: ['pickboard', 'events', values.join(',')],
    queryFn: () => getBulkEvents({ attribute: 'event_id', values }),
    enabled: ready && values.length > 0,
    staleTime: 30_000,
    // A game that starts takes no more picks.
    refetchInterval: 30_000,
    meta: { silent: true },
  })
  const events = read.data?.events ?? []
  const now = useNow(...events.map(({ scheduled_datetime }) => scheduled_datetime))
  return {
    statuses: new Map<string, GameStatus>(
      events.map(event => [
        String(event.event_id),
        { ...gameStatus(event), live: scheduleGroup(event, now) === 'live' },
      ]),
    ),
    read,
  }
}
