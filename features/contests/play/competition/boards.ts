import type { BoardContest } from '@quorvex/api'
import { boardQuery } from '@quorvex/exchange/board'
import { useSideAnswer } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import { useQueries } from '@tanstack/react-query'
import { type Game, useGameStatuses } from '../../useGameStatuses'

/**
 * The games of a contest, as the markets screens and the sports data know them. Their order hangs on
 * it: a page that had to go on without it keeps the order of the contest's own selections.
 */
export function useContestGames(games: Game[]) {
  const { boards, reads } = useGameBoards(games)
  const { statuses, reads: statusReads } = useGameStatuses(games)
  const answer = useSideAnswer([...reads, ...statusReads])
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
