import type { ScheduleDay } from '@quorvex/exchange/schedule'

/** The days that may have games to come, and the one that is shown. */
export function daysAhead(days: ScheduleDay[], shown: ScheduleDay, today: ScheduleDay) {
  return days.filter(day => day >= today || day === shown)
}
