import { getBulkEvents, getPopularBoard } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { useStableOrder } from './useStableOrder'

/** The most traded contests of all leagues, and the sports events of those that are games. */
export function usePopularBoard(limit = 20) {
  const { ready } = useApi()
  const board = useQuery({
    queryKey: ['board', 'popular', limit],
    queryFn: () => getPopularBoard(limit),
    select: answer => answer.contests ?? [],
    enabled: ready,
    staleTime: 30_000,
  })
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
