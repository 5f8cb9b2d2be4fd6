import type { Id, SportsEvent } from '@quorvex/api'
import { dayKey, useNow } from '@quorvex/frame/dates'
import { useState } from 'react'
import { nearestDay, type ScheduleDay } from './days'
import { SCHEDULE_GROUP_ORDER, type ScheduleGroup, scheduleGroup } from './eventStatus'
import { useEventsByDate } from './queries'
import {
  applyGameSearch,
  applyTeamFilters,
  deriveTeamFilters,
  type TeamFilterValue,
  withoutUnofferedFilters,
} from './teamFilters'

type ScheduleBrowserOptions = {
  /** Words to search for. */
  query?: string
  /** If given, the caller holds the filter's state and updates it in `onTeamFilterChange`. */
  teamFilter?: TeamFilterValue
  onTeamFilterChange?: (filter: TeamFilterValue) => void
  /** Lists only games of these groups. Default: all. */
  groups?: readonly ScheduleGroup[]
}

const NO_FILTER: TeamFilterValue = { rankedOnly: false }

/** A constant, because React Compiler memoises less of the hook when the default is an inline `{}`. */
const NO_OPTIONS: ScheduleBrowserOptions = {}

/** Returns a league's games on the selected day, and the functions that change the day and the filter. */
export function useScheduleBrowser(
  leagueId: Id | undefined,
  {
    query = '',
    teamFilter,
    onTeamFilterChange,
    groups = SCHEDULE_GROUP_ORDER,
  }: ScheduleBrowserOptions = NO_OPTIONS,
) {
  const today = dayKey(new Date(useNow()))
  // Past days have only finished games.
  const firstDay = groups.includes('final') ? '' : today
  const { schedule, date, days, selection, setSelection } = useSelectedDay(
    leagueId,
    today,
    firstDay,
  )
  const games = schedule.data?.events ?? []
  const now = useNow(games.map(({ scheduled_datetime }) => scheduled_datetime))
  const all = sortGames(games, now).filter(game => groups.includes(scheduleGroup(game, now)))
  const teamOptions = deriveTeamFilters(all)
  // Ignores a filter that this day doesn't offer, but keeps it selected for days that do.
  const filter = withoutUnofferedFilters(teamFilter ?? selection.filter, teamOptions)
  return {
    date,
    /** The time for which the games' statuses are computed. */
    now,
    setDate: (date: ScheduleDay) => setSelection({ ...selection, date }),
    days,
    /** The games that match the filter and the search. */
    events: applyGameSearch(applyTeamFilters(all, filter), query),
    all,
    teamFilter: filter,
    setTeamFilter: (next: TeamFilterValue) =>
      teamFilter ? onTeamFilterChange?.(next) : setSelection({ ...selection, filter: next }),
    teamOptions,
    /** This day's games haven't arrived yet. Until then, `events` may hold those of another day. */
    isLoading: leagueId !== undefined && (schedule.isPending || schedule.isPlaceholderData),
    /** Only set while there are no games to show: a failed refetch keeps those already loaded. */
    error: schedule.isLoadingError ? schedule.error : null,
    refetch: schedule.refetch,
  }
}

type Selection = { leagueId: Id | undefined; date?: ScheduleDay; filter: TeamFilterValue }

/** Holds the selected day and filter, and fetches the games of that day. */
function useSelectedDay(leagueId: Id | undefined, today: ScheduleDay, firstDay: ScheduleDay) {
  const [latest, setSelection] = useState<Selection>({ leagueId, filter: NO_FILTER })
  // Another league resets the selection to today and all teams.
  const selection = latest.leagueId === leagueId ? latest : { leagueId, filter: NO_FILTER }

  // `today` may change with the first response, which corrects a wrong device clock.
  const wanted = selection.date ?? today
  const schedule = useEventsByDate(leagueId, wanted)
  const days = (schedule.data?.days ?? []).filter(day => day >= firstDay)
  // Until this day's response arrives, the list of days may be another league's.
  const isDayLoaded = schedule.isSuccess && !schedule.isPlaceholderData
  const date = isDayLoaded ? nearestDay(days, wanted, today) : wanted
  if (isDayLoaded && date !== selection.date) setSelection({ ...selection, date })
  return { schedule, date, days, selection, setSelection }
}

/** Sorts games by status (upcoming, live, final), then by start time. */
function sortGames(games: SportsEvent[], now: number): SportsEvent[] {
  const groupIndexOf = (game: SportsEvent) => SCHEDULE_GROUP_ORDER.indexOf(scheduleGroup(game, now))
  const startTimeOf = (game: SportsEvent) => Date.parse(game.scheduled_datetime ?? '')
  return [...games].sort(
    // If a start time is missing, the difference is NaN, and `|| 0` keeps the order of the response.
    (one, other) =>
      groupIndexOf(one) - groupIndexOf(other) || startTimeOf(one) - startTimeOf(other) || 0,
  )
}
