import type { BoardContest, BoardParticipant, SportsEvent, SportsTeam } from '@quorvex/api'
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { type BoardScope, gamesQuery } from './boardQuery'
import { useBoardOutline } from './useBoardOutline'
import { useStableOrder } from './useStableOrder'

/** Returns the most traded contests of all leagues, and the scores and statuses of those that are games. */
export function usePopularBoard(scope: Extract<BoardScope, { popular: number }> | undefined) {
  const board = useBoardOutline(scope)
  const listed = new Map(board.data?.map(contest => [String(contest.contest_id), contest]))
  const ids = useStableOrder([...listed.keys()])
  const contests = ids.flatMap(id => listed.get(id) ?? [])

  const games = useQuery({
    ...gamesQuery(contests),
    select: answer => answer.events ?? [],
    enabled: contests.length > 0,
    // Another game on the list changes the query key. The other games stay visible while it loads.
    placeholderData: keepPreviousData,
  })

  const { isLoading, isError, error, refetch, isRefetching } = board
  return {
    contests,
    // The board itself already contains the teams, so games show before their scores have loaded.
    events: games.data ?? contests.flatMap(toSportsEvent),
    isLoading,
    isError,
    error,
    refetch,
    isRefetching,
  }
}

/** Builds an event from the board's data, which contains neither score nor status. */
function toSportsEvent(contest: BoardContest): SportsEvent | [] {
  const { contest_type, contest_id, title, scheduled_datetime, participants = [] } = contest
  if (contest_type !== 'team') return []
  const [away, home] = participants.map(toSportsTeam)
  return { event_id: contest_id, title, scheduled_datetime, away, home }
}

function toSportsTeam({ name, image }: BoardParticipant): SportsTeam {
  return { name, image: image ? { url: image } : undefined }
}
