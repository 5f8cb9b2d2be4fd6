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
    // Nothing else tells how the games stand.
    refetchInterval: 30_000,
    // One more game on the list must not take the others off the screen.
    placeholderData: keepPreviousData,
  })

  const { isLoading, isError, error, refetch, isRefetching } = board
  return {
    contests,
    events: games.data ?? [],
    /** The read that tells of the games, which may fail while the board stands. */
    games,
    // Half a board would be pushed aside by the games a moment later.
    isLoading: isLoading || games.isLoading,
    isError,
    error,
    refetch,
    isRefetching,
  }
}
