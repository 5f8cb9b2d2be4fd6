import type { DayKey } from '@quorvex/frame/dates'

export type ScheduleDay = DayKey

/** Where to stand among the days with games: on the wanted one, else the next from today, else the last. */
export function nearestDay(days: ScheduleDay[], wanted: ScheduleDay, today: ScheduleDay) {
  if (days.includes(wanted)) return wanted
  return days.find(day => day >= today) ?? days.at(-1) ?? wanted
}
