/*
 * Keeps the day shown for a league and returns that day's games that start later than now. The
 * league and today's date are stored beside the shown day, so a change in either is noticed during
 * render and the choice goes back to today.
 */
import type { Id } from '@quorvex/api'
import { nearestDay, type ScheduleDay, useEventsByDate } from '@quorvex/exchange/schedule'
import { dayKey, useNow } from '@quorvex/frame/dates'
import { useState } from 'react'

/** A league's games of one day that are still to be played. */
export function useGameDay(leagueId: Id | undefined) {
  const now = useNow()
  const today = dayKey(new Date(now))
  const [shown, setShown] = useState({ leagueId, today, date: today })
  if (shown.leagueId !== leagueId || shown.today !== today) {
    setShown({ leagueId, today, date: today })
  }

  const answer = useEventsByDate(leagueId, shown.date)
  const isLoading = leagueId !== undefined && (answer.isPending || answer.isPlaceholderData)
  const days = answer.data?.days ?? []
  const date = isLoading ? shown.date : nearestDay(days, shown.date, today)
  // The stored day follows the one nearestDay picks, so the next render asks for that day's
  // events.
  if (date !== shown.date) setShown({ ...shown, date })

  const games = isLoading ? [] : (answer.data?.events ?? [])
  return {
    scheduleDate: shown.date,
    setScheduleDate: (next: ScheduleDay) => setShown({ ...shown, date: next }),
    eventDays: days,
    events: games.filter(game => Date.parse(game.scheduled_datetime ?? '') > now),
    loadingReference: isLoading,
    gamesFailed: answer.isLoadingError,
    readGames: answer.refetch,
  }
}
