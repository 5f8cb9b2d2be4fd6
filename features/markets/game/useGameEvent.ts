import type { ContestType, SportsEvent } from '@quorvex/api'
import { useContestEvent } from '@quorvex/exchange/board'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'

/**
 * How a game stands. One that was opened from a board starts with what the board knew: without that
 * it would look unplayed for a moment.
 */
export function useGameEvent(contestId: string, contestType: ContestType) {
  const queryClient = useQueryClient()
  const { data, isLoading, isFetched } = useContestEvent(contestId, contestType)
  if (data || contestType !== 'team') return { event: data, isAwaited: false }
  const event = listedEvent(queryClient, contestId)
  return { event, isAwaited: !event && isLoading && !isFetched }
}

function listedEvent(queryClient: QueryClient, eventId: string): SportsEvent | undefined {
  // The days of a schedule and the games of the popular board.
  const lists = queryClient.getQueriesData<{ events?: SportsEvent[] }>({
    predicate: ({ queryKey }) => queryKey[1] === 'events',
  })
  return lists
    .flatMap(([, list]) => list?.events ?? [])
    .find(({ event_id }) => String(event_id) === eventId)
}
