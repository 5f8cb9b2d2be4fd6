import type { Id, SportsEvent } from '@quorvex/api'
import { useState } from 'react'
import { dayKey, nearestDay, type ScheduleDay } from './days'
import { SCHEDULE_GROUP_ORDER, scheduleGroup } from './eventStatus'
import { useEventsByDate } from './queries'
import {
  applyContestSearch,
  applyTeamFilters,
  deriveTeamFilters,
  type TeamFilterValue,
} from './teamFilters'
import { useMinute } from './useMinute'

type ScheduleBrowserOptions = {
  /** Words to search for. */
  query?: string
  /** Given, the caller keeps the filter and hears of changes. */
  teamFilter?: TeamFilterValue
  onTeamFilterChange?: (filter: TeamFilterValue) => void
}

const NO_FILTER: TeamFilterValue = { rankedOnly: false }

/** A league's games, day by day. */
export function useScheduleBrowser(
  leagueId: Id | undefined,
  { query = '', teamFilter, onTeamFilterChange }: ScheduleBrowserOptions = {},
) {
  const now = useMinute()
  const today = dayKey(new Date(now))
  const [shown, setShown] = useState({ leagueId, date: today, filter: NO_FILTER })
  // Another league starts afresh: today, and every team.
  if (shown.leagueId !== leagueId) setShown({ leagueId, date: today, filter: NO_FILTER })

  const day = useEventsByDate(leagueId, shown.date)
  const { days = [], events } = day.data ?? {}
  // While a day loads, the list is still that of another day, if not of another league.
  const date = day.isPlaceholderData ? shown.date : nearestDay(days, shown.date, today)
  if (date !== shown.date) setShown({ ...shown, date })

  const all = inOrder(events, now)
  const filter = teamFilter ?? shown.filter
  return {
    date,
    setDate: (next: ScheduleDay) => setShown({ ...shown, date: next }),
    days,
    /** Filtered and searched. */
    events: applyContestSearch(applyTeamFilters(all, filter), query),
    all,
    teamFilter: filter,
    setTeamFilter: (next: TeamFilterValue) =>
      teamFilter ? onTeamFilterChange?.(next) : setShown({ ...shown, filter: next }),
    teamOptions: deriveTeamFilters(all),
    isLoading: day.isLoading,
    isPlaceholderData: day.isPlaceholderData,
    error: day.error,
    refetch: day.refetch,
  }
}

/** What lies ahead comes first, then what is on, then what is over. */
function inOrder(games: SportsEvent[] = [], now: number): SportsEvent[] {
  const placeOf = (game: SportsEvent) => SCHEDULE_GROUP_ORDER.indexOf(scheduleGroup(game, now))
  const startOf = (game: SportsEvent) => Date.parse(game.scheduled_datetime ?? '')
  return [...games].sort(
    // Without two starts the difference is no number, and the games stay as they came.
    (one, other) => placeOf(one) - placeOf(other) || startOf(one) - startOf(other) || 0,
  )
}
