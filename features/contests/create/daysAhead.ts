import type { ScheduleDay } from '@quorvex/exchange/schedule'

/** Today as the service counts days: in UTC, unless it is told where the player is. */
export function serviceDay(now: number): ScheduleDay {
  return new Date(now).toISOString().slice(0, 10)
}

/** The days that may have games to come, and the one that is shown. */
export function daysAhead(days: ScheduleDay[], shown: ScheduleDay, now: number): ScheduleDay[] {
  return days.filter(day => day >= serviceDay(now) || day === shown)
}
