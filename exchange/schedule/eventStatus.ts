import type { SportsEvent } from '@quorvex/api'
import { hasPassed } from '@quorvex/frame/dates'
import { serviceTime } from '@quorvex/platform/serviceTime'

/** What the status of a game means to the screens that show it. */
export type EventStatus = {
  live: boolean
  final: boolean
  /** Takes no new orders. */
  closed: boolean
  /** How it came to be closed. */
  ending?: 'Final' | 'Postponed' | 'Cancelled'
  showScore: boolean
  /** The period, and the clock if there is one. */
  period?: string
}

export type ScheduleStatus = EventStatus & {
  /** The one thing to tell: how the game stands, or when it starts. */
  text: string
}

export type PeriodScore = { period: number; away: number; home: number; active: boolean }

/** How a day's games are told apart. Games that were called off stand with the finished ones. */
export type ScheduleGroup = 'upcoming' | 'live' | 'final'

export const SCHEDULE_GROUP_ORDER: readonly ScheduleGroup[] = ['upcoming', 'live', 'final']

export const SCHEDULE_GROUP_LABEL: Record<ScheduleGroup, string> = {
  upcoming: 'Upcoming',
  live: 'Live now',
  final: 'Final',
}

// Sports data come from several sources, each with words of its own.
const LIVE_STATUS = new Set(['live', 'inprogress', 'in_progress', 'playing', 'active'])
const FINAL_STATUS = new Set(['final', 'closed', 'complete', 'completed', 'ended'])
const CALLED_OFF: Record<string, 'Postponed' | 'Cancelled' | undefined> = {
  postponed: 'Postponed',
  cancelled: 'Cancelled',
  unnecessary: 'Cancelled',
}

/** What stands in the place of a period when there is none. */
const NO_PERIOD = new Set(['scheduled', 'created', 'final', 'postponed', 'cancelled', 'delayed'])

export function gameStatus(event: SportsEvent | undefined): EventStatus {
  const status = statusWord(event)
  const live = LIVE_STATUS.has(status)
  const final = FINAL_STATUS.has(status)
  const period = tidy(event?.time_detail)
  // Trading ends with the game, before anybody is paid.
  const ending = final ? 'Final' : CALLED_OFF[status]
  return {
    live,
    final,
    closed: ending !== undefined,
    ending,
    showScore: live || final,
    period: period && NO_PERIOD.has(period.toLowerCase()) ? undefined : period,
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
  if (status.ending) return { ...status, text: status.ending }
  // The word for a game that has just started may still be on its way.
  const live = scheduleGroup(event, now) === 'live'
  const text = live ? (status.period ?? 'Live') : formatStart(event?.scheduled_datetime)
  // Of a game that is known from its board alone nobody can say how it stands.
  return { ...status, live, showScore: live && event?.status !== undefined, text }
}

/** The periods that have begun. */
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

/** Without doubled or outer blanks; nothing when nothing is left. */
export function tidy(text: string | undefined): string | undefined {
  return text?.replace(/\s+/g, ' ').trim() || undefined
}

function statusWord(event: SportsEvent | undefined): string {
  return event?.status?.toLowerCase() ?? ''
}
