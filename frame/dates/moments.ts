import { type DateValue, timeOf } from '@quorvex/ui'

const MINUTE_MS = 60_000
const DAY_MS = 86_400_000

/** Whether it has come. What has no date never does. */
export function hasPassed(moment: DateValue, now: DateValue): boolean {
  return timeOf(moment) <= timeOf(now)
}

/** The first of these moments that is still to come; endless when there is none. */
export function nextOf(moments: number[], now: number): number {
  return Math.min(...moments.filter(moment => moment > now))
}

export function minuteOf(now: number): number {
  return Math.floor(now / MINUTE_MS) * MINUTE_MS
}

export function nextMinute(now: number): number {
  return minuteOf(now) + MINUTE_MS
}

/** "Mon 4:30 PM" is read as the next Monday, or the last one: what is further off has its date beside it. */
export function isThisWeek(moment: DateValue, now: DateValue): boolean {
  return Math.abs(timeOf(moment) - timeOf(now)) < 6 * DAY_MS
}
