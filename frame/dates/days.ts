import { serviceTime } from '@quorvex/platform/serviceTime'
import { type DateValue, formatDate, timeOf } from '@quorvex/ui'
import { localDate } from './localDate'
import { isThisWeek } from './moments'

const DAY_MS = 86_400_000

/** A date as the player's device counts it, "2026-03-07". As texts, days sort by time. */
export type DayKey = string

export function dayKey(date: Date): DayKey {
  const month = String(date.getMonth() + 1).padStart(2, '0')
  const day = String(date.getDate()).padStart(2, '0')
  return `${date.getFullYear()}-${month}-${day}`
}

let known: { offset: number; zone: string | undefined } | undefined

/** The zone in which the device counts its days, for who counts them elsewhere: "Europe/Paris". */
export function timeZone(): string | undefined {
  const offset = new Date().getTimezoneOffset()
  // Asked for anew only where the clock is another one: the answer takes a formatter.
  if (known?.offset !== offset) {
    known = { offset, zone: new Intl.DateTimeFormat().resolvedOptions().timeZone || undefined }
  }
  return known.zone
}

/** The day's first moment. The key alone would be read as UTC, which is the day before in America. */
export function dateOfDay(day: DayKey): Date {
  return new Date(`${day}T00:00:00`)
}

/** On the player's calendar: at the same time of day, also when the clocks change between. */
export function daysFrom(date: Date, days: number): Date {
  const moved = new Date(date)
  moved.setDate(moved.getDate() + days)
  return moved
}

/** The head over a day's rows in a list that goes back: "Today", "Yesterday", "Thursday", "March 4". */
export function dayLabel(value: DateValue, now = serviceTime()): string {
  const date = new Date(timeOf(value))
  if (Number.isNaN(date.getTime())) return 'Earlier'
  const daysAgo = Math.round((midnight(now) - midnight(date)) / DAY_MS)
  if (daysAgo <= 0) return 'Today'
  if (daysAgo === 1) return 'Yesterday'
  return localDate(date, daysAgo < 7 ? 'weekday' : 'longDay')
}

export function startText(start: DateValue, now = serviceTime().getTime()): string {
  return formatDate(start, isThisWeek(start, now) ? 'dayTime' : 'full')
}

function midnight(date: Date): number {
  return new Date(date).setHours(0, 0, 0, 0)
}
