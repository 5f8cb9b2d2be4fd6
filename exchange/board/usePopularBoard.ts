import type { BoardContest, BoardParticipant, SportsEvent, SportsTeam } from '@quorvex/api'
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { type BoardScope, gamesQuery } from './boardQuery'
import { useBoardOutline } from './useBoardOutline'
import { useStableOrder } from './useStableOrder'

/** The most traded contests of all leagues, and the sports events of those that are games. */
export function usePopularBoard(scope: Extract<BoardScope, { popular: number }> | undefined) {
  const board = useBoardOutline(scope)
  const listed = new Map(board.data?.map(contest => [String(contest.contest_id), contest]))
  const ids = useStableOrder([...listed.keys()])
  const contests = ids.flatMap(id => listed.get(id) ?? [])

  const games = useQuery({
    ...gamesQuery(contests),
    select: answer => answer.events ?? [],
    enabled: contests.length > 0,
    // One more game on the list must not take the others off the screen.
    placeholderData: keepPreviousData,
  })

  const { isLoading, isError, error, refetch, isRefetching } = board
  return {
    contests,
    // Who plays and at what price is known without them.
    events: games.data ?? contests.flatMap(eventAsListed),
    isLoading,
    isError,
    error,
    refetch,
    isRefetching,
  }
}

/** A game as far as the board itself tells of it: nothing of how it stands. */
function eventAsListed(contest: BoardContest): SportsEvent | [] {
  const { contest_type, contest_id, title, scheduled_datetime, participants = [] } = contest
  if (contest_type !== 'team') return []
  const [away, home] = participants.map(teamAsListed)
  return { event_id: contest_id, title, scheduled_datetime, away, home }
}

function teamAsListed({ name, image }: BoardParticipant): SportsTeam {
  return { name, image: image ? { url: image } : undefined }
}
