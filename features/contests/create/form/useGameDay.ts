import type { Id } from '@quorvex/api'
import {
  nearestDay,
  type ScheduleDay,
  scheduleGroup,
  useEventsByDate,
} from '@quorvex/exchange/schedule'
import { dayKey, useNow } from '@quorvex/frame/dates'
import { useState } from 'react'
import { daysAhead } from '../daysAhead'
import { useEarliestClose } from './useEarliestClose'

/** A league's games of one day that are still to be played. */
export function useGameDay(leagueId: Id | undefined) {
  const today = dayKey(new Date(useNow()))
  const earliest = useEarliestClose()
  const [shown, setShown] = useState({ leagueId, today, date: today })
  if (shown.leagueId !== leagueId || shown.today !== today) {
    setShown({ leagueId, today, date: today })
  }

  const answer = useEventsByDate(leagueId, shown.date)
  const isLoading = leagueId !== undefined && (answer.isPending || answer.isPlaceholderData)
  const days = answer.data?.days ?? []
  const date = isLoading ? shown.date : nearestDay(days, shown.date, today)
  if (date !== shown.date) setShown({ ...shown, date })

  const games = isLoading ? [] : (answer.data?.events ?? [])
  return {
    scheduleDate: shown.date,
    setScheduleDate: (next: ScheduleDay) => setShown({ ...shown, date: next }),
    eventDays: daysAhead(days, shown.date, today),
    // One may begin before its time, or be called off.
    events: games.filter(game => scheduleGroup(game, earliest) === 'upcoming'),
    loadingReference: isLoading,
    gamesFailed: answer.isLoadingError,
    readGames: answer.refetch,
  }
}
