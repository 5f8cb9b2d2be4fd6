import type { ContestType, SportsEvent } from '@quorvex/api'
import { useSportsEvent } from '@quorvex/exchange/board'
import { useSideAnswer } from '@quorvex/frame'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'

/**
 * How a game stands. One that was opened from a board starts with what the board knew: without that
 * it would look unplayed for a moment. Once its prices are here, they wait for it only so long.
 */
export function useGameEvent(contestId: string, contestType: ContestType, hasPrices: boolean) {
  const queryClient = useQueryClient()
  const read = useSportsEvent(contestId, contestType)
  const event =
    read.data ?? (contestType === 'team' ? listedEvent(queryClient, contestId) : undefined)
  const isDue = hasPrices && contestType === 'team' && !event
  return { event, told: useSideAnswer(read, isDue) }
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
