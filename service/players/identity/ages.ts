import { Refusal } from '@quorvex/service/world'

const MIN_AGE = 18

/** Hawaii, where each day begins last: nobody comes of age before the date says so at home. */
const LAST_TIME_ZONE_MS = 10 * 60 * 60_000

/** Checks a date of birth, "YYYY-MM-DD". */
export function birthDate(text: string, now: number): string {
  const read = new Date(`${text}T00:00:00Z`)
  // A day that its month lacks is read as one of the next month.
  const exists = !Number.isNaN(read.getTime()) && read.toISOString().startsWith(text)
  if (!/^\d{4}-\d\d-\d\d$/.test(text) || !exists) {
    throw new Refusal(422, 'The calendar has no such date of birth.')
  }
  const years = ageOn(text, now)
  if (read.getTime() > now) throw new Refusal(422, 'A date of birth lies in the past.')
  if (years > 120) throw new Refusal(422, 'That date of birth is too long ago.')
  return text
}

/** Without a date of birth nobody counts as old enough. */
export function isUnderAge(dob: string, now: number): boolean {
  return dob === '' || ageOn(dob, now) < MIN_AGE
}

function ageOn(dob: string, now: number): number {
  const today = new Date(now - LAST_TIME_ZONE_MS).toISOString().slice(0, 10)
  const years = Number(today.slice(0, 4)) - Number(dob.slice(0, 4))
  return today.slice(5) < dob.slice(5) ? years - 1 : years
}
