import { serviceTime } from '@quorvex/platform/serviceTime'
import { type DateValue, formatDate, timeOf } from '@quorvex/ui'
import { formatLocalDate } from './localDate'
import { isThisWeek } from './moments'

const DAY_MS = 86_400_000

/** A date in the device's time zone, such as "2026-03-07". The strings sort by time. */
export type DayKey = string

export function dayKey(date: Date): DayKey {
  const month = String(date.getMonth() + 1).padStart(2, '0')
  const day = String(date.getDate()).padStart(2, '0')
  return `${date.getFullYear()}-${month}-${day}`
}

let cachedZone: { offset: number; zone: string | undefined } | undefined

/**
 * Returns the device's time zone, such as "Europe/Paris". The service needs it
 * to count days as the device does.
 */
export function timeZone(): string | undefined {
  const offset = new Date().getTimezoneOffset()
  // Cached until the offset changes, because this creates a formatter, which is slow.
  if (cachedZone?.offset !== offset) {
    cachedZone = { offset, zone: new Intl.DateTimeFormat().resolvedOptions().timeZone || undefined }
  }
  return cachedZone.zone
}

/**
 * Returns the start of the day. Without a time, the key would be parsed as UTC,
 * which is the day before in America.
 */
export function parseDayKey(day: DayKey): Date {
  return new Date(`${day}T00:00:00`)
}

/** Adds days on the player's calendar. The time of day stays the same, even if the clocks change in between. */
export function addDays(date: Date, days: number): Date {
  const result = new Date(date)
  result.setDate(result.getDate() + days)
  return result
}

/** Returns the heading for a day in a list of past entries: "Today", "Yesterday", "Thursday", "March 4". */
export function dayLabel(value: DateValue, now = serviceTime()): string {
  const date = new Date(timeOf(value))
  if (Number.isNaN(date.getTime())) return 'Earlier'
  const daysAgo = Math.round((midnight(now) - midnight(date)) / DAY_MS)
  if (daysAgo <= 0) return 'Today'
  if (daysAgo === 1) return 'Yesterday'
  return formatLocalDate(date, daysAgo < 7 ? 'weekday' : 'longDay')
}

export function formatStartTime(start: DateValue, now = serviceTime().getTime()): string {
  return formatDate(start, isThisWeek(start, now) ? 'dayTime' : 'full')
}

function midnight(date: Date): number {
  return new Date(date).setHours(0, 0, 0, 0)
}
