import type { DayKey } from '@quorvex/frame/dates'

export type ScheduleDay = DayKey

/** Returns the wanted day if it has games, else the next day with games from today on, else the last one. */
export function nearestDay(days: ScheduleDay[], wanted: ScheduleDay, today: ScheduleDay) {
  if (days.includes(wanted)) return wanted
  return days.find(day => day >= today) ?? days.at(-1) ?? wanted
}
