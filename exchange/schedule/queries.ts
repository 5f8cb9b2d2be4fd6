import { getEventsByDate, type Id } from '@quorvex/api'
import { timeZone } from '@quorvex/frame/dates'
import { useApi } from '@quorvex/frame/session'
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import type { ScheduleDay } from './days'

/** A league's games of one day, and the days on which it has any: days as the player counts them. */
export function useEventsByDate(leagueId: Id | undefined, date: ScheduleDay | undefined) {
  const { ready } = useApi()
  return useQuery({
    queryKey: ['schedule', 'events', leagueId ?? 'none', date ?? 'today'],
    queryFn: () => getEventsByDate(leagueId ?? '', date ?? '', timeZone()),
    staleTime: 30_000,
    enabled: ready && leagueId !== undefined && date !== undefined,
    // The days stay while another one loads, but not when no league is left.
    placeholderData: leagueId === undefined ? undefined : keepPreviousData,
  })
}
