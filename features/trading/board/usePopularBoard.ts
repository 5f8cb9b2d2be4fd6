import { getBulkEvents } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import type { BoardScope } from './boardQuery'
import { useBoardOutline } from './useBoardOutline'
import { useStableOrder } from './useStableOrder'

/** The most traded contests of all leagues, and the sports events of those that are games. */
export function usePopularBoard(scope: Extract<BoardScope, { popular: number }> | undefined) {
  const { ready } = useApi()
  const board = useBoardOutline(scope)
  const listed = new Map(board.data?.map(contest => [String(contest.contest_id), contest]))
  const ids = useStableOrder([...listed.keys()])
  const contests = ids.flatMap(id => listed.get(id) ?? [])

  const games = ids.filter(id => listed.get(id)?.contest_type === 'team')
  const { data: events = [], isLoading: isLoadingEvents } = useQuery({
    queryKey: ['popular', 'events', games.join(',')],
    queryFn: () => getBulkEvents({ attribute: 'event_id', values: games }),
    select: answer => answer.events ?? [],
    enabled: ready && games.length > 0,
    staleTime: 300_000,
    // Nothing else tells how the games stand.
    refetchInterval: 30_000,
    // One more game on the list must not take the others off the screen.
    placeholderData: keepPreviousData,
    meta: { silent: true },
  })

  const { isLoading, isError, error, refetch, isRefetching } = board
  return {
    contests,
    events: games.flatMap(id => events.find(({ event_id }) => String(event_id) === id) ?? []),
    // Half a board would be pushed aside by the games a moment later.
    isLoading: isLoading || isLoadingEvents,
    isError,
    error,
    refetch,
    isRefetching,
  }
}
