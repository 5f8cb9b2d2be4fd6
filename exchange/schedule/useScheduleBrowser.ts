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
  offeredFilter,
  type TeamFilterValue,
} from './teamFilters'

type ScheduleBrowserOptions = {
  /** Words to search for. */
  query?: string
  /** Given, the caller keeps the filter and hears of changes. */
  teamFilter?: TeamFilterValue
  onTeamFilterChange?: (filter: TeamFilterValue) => void
  /** How far the games may have come; without it all are listed. */
  groups?: readonly ScheduleGroup[]
}

const NO_FILTER: TeamFilterValue = { rankedOnly: false }

/** Not `{}` in place, for which the compiler would memoise nothing below. */
const NO_OPTIONS: ScheduleBrowserOptions = {}

/** A league's games, day by day. */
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
  // On days gone by everything is over.
  const firstDay = groups.includes('final') ? '' : today
  const { answer, date, days, shown, setShown } = useShownDay(leagueId, today, firstDay)
  const games = answer.data?.events ?? []
  const now = useNow(games.map(({ scheduled_datetime }) => scheduled_datetime))
  const all = inOrder(games, now).filter(game => groups.includes(scheduleGroup(game, now)))
  const teamOptions = deriveTeamFilters(all)
  // It stays chosen for the days on which it can be.
  const filter = offeredFilter(teamFilter ?? shown.filter, teamOptions)
  return {
    date,
    /** The games stand as they do at this time. */
    now,
    setDate: (date: ScheduleDay) => setShown({ ...shown, date }),
    days,
    /** Filtered and searched. */
    events: applyGameSearch(applyTeamFilters(all, filter), query),
    all,
    teamFilter: filter,
    setTeamFilter: (next: TeamFilterValue) =>
      teamFilter ? onTeamFilterChange?.(next) : setShown({ ...shown, filter: next }),
    teamOptions,
    /** The first answer for this day is on its way. */
    isLoading: leagueId !== undefined && (answer.isPending || answer.isPlaceholderData),
    /** Nothing came in its place. */
    error: answer.isLoadingError ? answer.error : null,
    refetch: answer.refetch,
  }
}

type Shown = { leagueId: Id | undefined; date?: ScheduleDay; filter: TeamFilterValue }

/** The day and the filter that are chosen, and what there is to play on that day. */
function useShownDay(leagueId: Id | undefined, today: ScheduleDay, firstDay: ScheduleDay) {
  const [latest, setShown] = useState<Shown>({ leagueId, filter: NO_FILTER })
  // Another league starts afresh: today, and every team.
  const shown = latest.leagueId === leagueId ? latest : { leagueId, filter: NO_FILTER }

  // Which day it is may turn out with the first answer: the device's clock can be wrong.
  const wanted = shown.date ?? today
  const answer = useEventsByDate(leagueId, wanted)
  const days = (answer.data?.days ?? []).filter(day => day >= firstDay)
  // While a day loads, the days listed may still be another league's.
  const isOfDay = answer.isSuccess && !answer.isPlaceholderData
  const date = isOfDay ? nearestDay(days, wanted, today) : wanted
  if (isOfDay && date !== shown.date) setShown({ ...shown, date })
  return { answer, date, days, shown, setShown }
}

/** What lies ahead comes first, then what is on, then what is over. */
function inOrder(games: SportsEvent[], now: number): SportsEvent[] {
  const placeOf = (game: SportsEvent) => SCHEDULE_GROUP_ORDER.indexOf(scheduleGroup(game, now))
  const startOf = (game: SportsEvent) => Date.parse(game.scheduled_datetime ?? '')
  return [...games].sort(
    // Without two starts the difference is no number, and the games stay as they came.
    (one, other) => placeOf(one) - placeOf(other) || startOf(one) - startOf(other) || 0,
  )
}
