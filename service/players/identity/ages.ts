import { Refusal } from '@quorvex/service/world'

const MIN_AGE = 18

/**
 * The time offset of Hawaii, where each day begins last. Ages are calculated there, so that nobody counts
 * as an adult before their birthday has begun at home.
 */
const LAST_TIME_ZONE_MS = 10 * 60 * 60_000

/** Validates a date of birth in the format "YYYY-MM-DD". */
export function validateBirthDate(text: string, now: number): string {
  const read = new Date(`${text}T00:00:00Z`)
  // `Date` turns a day that doesn't exist, such as February 30, into a day of the next month.
  const exists = !Number.isNaN(read.getTime()) && read.toISOString().startsWith(text)
  if (!/^\d{4}-\d\d-\d\d$/.test(text) || !exists) {
    throw new Refusal(422, 'The calendar has no such date of birth.')
  }
  const years = ageOn(text, now)
  if (read.getTime() > now) throw new Refusal(422, 'A date of birth lies in the past.')
  if (years > 120) throw new Refusal(422, 'That date of birth is too long ago.')
  return text
}

/** Players without a date of birth count as under age. */
export function isUnderAge(dob: string, now: number): boolean {
  return dob === '' || ageOn(dob, now) < MIN_AGE
}

function ageOn(dob: string, now: number): number {
  const today = new Date(now - LAST_TIME_ZONE_MS).toISOString().slice(0, 10)
  const years = Number(today.slice(0, 4)) - Number(dob.slice(0, 4))
  return today.slice(5) < dob.slice(5) ? years - 1 : years
}
