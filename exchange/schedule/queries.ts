import { getActiveMatches, getEventsByDate, type Id } from '@quorvex/api'
import { timeZone } from '@quorvex/frame/dates'
import { readEvery } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { keepPreviousData, queryOptions, useQuery } from '@tanstack/react-query'
import type { ScheduleDay } from './days'
import { scheduleGroup } from './eventStatus'

const FRESH_MS = 30_000

/** A league's games of one day, and the days on which it has any: days as the player counts them. */
export function useEventsByDate(leagueId: Id | undefined, date: ScheduleDay | undefined) {
  const { ready } = useApi()
  return useQuery({
    ...dayQuery(leagueId, date),
    enabled: ready && leagueId !== undefined && date !== undefined,
    // Scores and statuses come with this read alone.
    refetchInterval: FRESH_MS,
    // The days stay while another one loads, but not when no league is left.
    placeholderData: leagueId === undefined ? undefined : keepPreviousData,
  })
}

/** A league's games of a day that is over, for as long as one of them is still played. */
export function useGamesStillOn(leagueId: Id | undefined, date: ScheduleDay) {
  const { ready } = useApi()
  return useQuery({
    ...dayQuery(leagueId, date),
    enabled: ready && leagueId !== undefined,
    select: ({ events = [] }) => events.filter(event => scheduleGroup(event) === 'live'),
    refetchInterval: query => {
      const isOn = query.state.data?.events?.some(event => scheduleGroup(event) === 'live')
      return readEvery(isOn ? FRESH_MS : false)(query)
    },
    meta: { silent: true },
  })
}

function dayQuery(leagueId: Id | undefined, date: ScheduleDay | undefined) {
  return queryOptions({
    queryKey: ['schedule', 'events', leagueId ?? 'none', date ?? 'today'],
    queryFn: () => getEventsByDate(leagueId ?? '', date ?? '', timeZone()),
    staleTime: FRESH_MS,
  })
}

/** How a match stands that isn't over. One read serves all cards. */
export function useActiveMatch(matchId: Id) {
  const { ready } = useApi()
  return useQuery({
    queryKey: ['matches', 'active'],
    queryFn: getActiveMatches,
    select: ({ matches = [] }) => matches.find(each => String(each.match_id) === String(matchId)),
    enabled: ready,
    staleTime: FRESH_MS,
    refetchInterval: FRESH_MS,
    meta: { silent: true },
  }).data
}
