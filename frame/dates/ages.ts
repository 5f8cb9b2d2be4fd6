import { serviceTime } from '@quorvex/platform/serviceTime'
import { type DateValue, timeOf } from '@quorvex/ui'
import { formatLocalDate } from './localDate'

const MINUTE_MS = 60_000
const HOUR_MS = 60 * MINUTE_MS
const DAY_MS = 24 * HOUR_MS
const WEEK_MS = 7 * DAY_MS

/** Returns an age for a sentence: "12 minutes ago". Without a date it is "just now". */
export function formatTimeSince(value: DateValue, now = serviceTime().getTime()): string {
  const minutes = Math.floor(ageOf(value ?? now, now) / MINUTE_MS)
  if (minutes < 1) return 'just now'
  if (minutes === 1) return '1 minute ago'
  if (minutes < 60) return `${minutes} minutes ago`
  const hours = Math.floor(minutes / 60)
  return hours === 1 ? 'an hour ago' : `${hours} hours ago`
}

/** Returns an age to show beside a name: "now", "5m", "3h", "12d". */
export function formatShortAge(value: DateValue, now = serviceTime().getTime()): string {
  const age = ageOf(value, now)
  if (Number.isNaN(age)) return ''
  return age < MINUTE_MS ? 'now' : formatInLargestUnit(age)
}

/** Returns an age for a list that covers weeks: "just now", "5m", "3h", "Tue", "Mar 4". */
export function relativeTime(value: DateValue, now = serviceTime().getTime()): string {
  const age = ageOf(value, now)
  if (Number.isNaN(age)) return ''
  if (age < 45_000) return 'just now'
  if (age < DAY_MS) return formatInLargestUnit(age)
  return formatLocalDate(value, age < WEEK_MS ? 'shortWeekday' : 'day')
}

/** Never negative, even if the device's clock is behind the service's. */
function ageOf(value: DateValue, now: number): number {
  return Math.max(0, now - timeOf(value))
}

function formatInLargestUnit(ms: number): string {
  const minutes = Math.floor(ms / MINUTE_MS)
  if (minutes < 60) return `${minutes}m`
  if (ms < DAY_MS) return `${Math.floor(minutes / 60)}h`
  return `${Math.floor(minutes / (24 * 60))}d`
}
