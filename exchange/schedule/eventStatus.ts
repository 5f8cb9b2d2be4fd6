import type { SportsEvent } from '@quorvex/api'
import { hasPassed } from '@quorvex/frame/dates'
import { serviceTime } from '@quorvex/platform/serviceTime'

/** What screens need to know about a game's status. */
export type EventStatus = {
  live: boolean
  final: boolean
  /** Takes no new orders. */
  closed: boolean
  /** Why the game is closed. */
  closedReason?: 'Final' | 'Postponed' | 'Cancelled'
  showScore: boolean
  /** The current period, with the clock if there is one: "Q3 4:12". */
  period?: string
}

export type ScheduleStatus = EventStatus & {
  /** The current period ("Q3 4:12"), "Final" or the like, or the start time. */
  text: string
}

export type PeriodScore = { period: number; away: number; home: number; active: boolean }

/** The groups in which a day's games are listed. Postponed and cancelled games are in the "final" group. */
export type ScheduleGroup = 'upcoming' | 'live' | 'final'

export const SCHEDULE_GROUP_ORDER: readonly ScheduleGroup[] = ['upcoming', 'live', 'final']

export const SCHEDULE_GROUP_LABEL: Record<ScheduleGroup, string> = {
  upcoming: 'Upcoming',
  live: 'Live now',
  final: 'Final',
}

// The sports data comes from several providers, each with its own words for a status.
const LIVE_STATUS = new Set(['live', 'inprogress', 'in_progress', 'playing', 'active'])
const FINAL_STATUS = new Set(['final', 'closed', 'complete', 'completed', 'ended'])
const CALLED_OFF: Record<string, 'Postponed' | 'Cancelled' | undefined> = {
  postponed: 'Postponed',
  cancelled: 'Cancelled',
  unnecessary: 'Cancelled',
}

/** Values of `time_detail` that don't name a period. */
const NOT_A_PERIOD = new Set(['scheduled', 'created', 'final', 'postponed', 'cancelled', 'delayed'])

export function gameStatus(event: SportsEvent | undefined): EventStatus {
  const status = statusWord(event)
  const live = LIVE_STATUS.has(status)
  const final = FINAL_STATUS.has(status)
  const period = tidy(event?.time_detail)
  // Trading closes as soon as the game ends, before the payouts.
  const closedReason = final ? 'Final' : CALLED_OFF[status]
  return {
    live,
    final,
    closed: closedReason !== undefined,
    closedReason,
    showScore: live || final,
    period: period && NOT_A_PERIOD.has(period.toLowerCase()) ? undefined : period,
  }
}

export function scheduleGroup(
  event: SportsEvent | undefined,
  now = serviceTime().getTime(),
): ScheduleGroup {
  const { closed, live } = gameStatus(event)
  if (closed) return 'final'
  return live || hasPassed(event?.scheduled_datetime, now) ? 'live' : 'upcoming'
}

export function scheduleStatus(
  event: SportsEvent | undefined,
  formatStart: (start: string | undefined) => string,
  now = serviceTime().getTime(),
): ScheduleStatus {
  const status = gameStatus(event)
  if (status.closedReason) return { ...status, text: status.closedReason }
  // A game counts as live from its start time on, because the service may update its status late.
  const live = scheduleGroup(event, now) === 'live'
  const text = live ? (status.period ?? 'Live') : formatStart(event?.scheduled_datetime)
  // Until its sports event has loaded, a game on the board of popular contests has no status and no score.
  return { ...status, live, showScore: live && event?.status !== undefined, text }
}

/** Returns the scores of the periods that have begun. */
export function periodScores(event: SportsEvent | undefined): PeriodScore[] {
  return (event?.event_scoring ?? [])
    .filter(({ status }) => status !== 'not_started')
    .map(({ period, away_period_score, home_period_score, status }) => ({
      period,
      away: away_period_score ?? 0,
      home: home_period_score ?? 0,
      active: status === 'active',
    }))
    .sort((one, other) => one.period - other.period)
}

/** Trims a text and collapses its white space. Returns undefined if nothing is left. */
export function tidy(text: string | undefined): string | undefined {
  return text?.replace(/\s+/g, ' ').trim() || undefined
}

function statusWord(event: SportsEvent | undefined): string {
  return event?.status?.toLowerCase() ?? ''
}
