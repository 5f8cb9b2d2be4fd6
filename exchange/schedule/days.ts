/** A date as the player's device counts it, "2026-03-07". As texts, days sort by time. */
export type ScheduleDay = string

export function dayKey(date: Date): ScheduleDay {
  const month = String(date.getMonth() + 1).padStart(2, '0')
  const day = String(date.getDate()).padStart(2, '0')
  return `${date.getFullYear()}-${month}-${day}`
}

/** The day's first moment. The key alone would be read as UTC, which is the day before in America. */
export function dateOfDay(day: ScheduleDay): Date {
  return new Date(`${day}T00:00:00`)
}

/** Where to stand among the days with games: on the wanted one, else the next from today, else the last. */
export function nearestDay(days: ScheduleDay[], wanted: ScheduleDay, today: ScheduleDay) {
  if (days.includes(wanted)) return wanted
  return days.find(day => day >= today) ?? days.at(-1) ?? wanted
}
