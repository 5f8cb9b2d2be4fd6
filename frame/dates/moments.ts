import { type DateValue, timeOf } from '@quorvex/ui'

const MINUTE_MS = 60_000
const DAY_MS = 86_400_000

/** Whether this time has come. False without a date. */
export function hasPassed(moment: DateValue, now: DateValue): boolean {
  return timeOf(moment) <= timeOf(now)
}

/** Returns the first of these times that is still to come, or Infinity if there is none. */
export function nextTimeAfter(moments: number[], now: number): number {
  return Math.min(...moments.filter(moment => moment > now))
}

export function startOfMinute(now: number): number {
  return Math.floor(now / MINUTE_MS) * MINUTE_MS
}

export function nextMinute(now: number): number {
  return startOfMinute(now) + MINUTE_MS
}

/** Whether the weekday is enough to tell the date. "Mon 4:30 PM" is read as the next Monday or the last one. */
export function isThisWeek(moment: DateValue, now: DateValue): boolean {
  return Math.abs(timeOf(moment) - timeOf(now)) < 6 * DAY_MS
}
