import { getEventsByDate, type Id } from '@quorvex/api'
import { timeZone } from '@quorvex/frame/dates'
import { useApi } from '@quorvex/frame/session'
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import type { ScheduleDay } from './days'

/** Fetches a league's games on one day, and the days on which it has games, in the player's time zone. */
export function useEventsByDate(leagueId: Id | undefined, date: ScheduleDay | undefined) {
  const { ready } = useApi()
  return useQuery({
    queryKey: ['schedule', 'events', leagueId ?? 'none', date ?? 'today'],
    queryFn: () => getEventsByDate(leagueId ?? '', date ?? '', timeZone()),
    staleTime: 30_000,
    enabled: ready && leagueId !== undefined && date !== undefined,
    // Keeps the list of days visible while another day loads, unless no league is selected any more.
    placeholderData: leagueId === undefined ? undefined : keepPreviousData,
  })
}
