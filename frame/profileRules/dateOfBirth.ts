/**
 * Players type and see a date of birth as "MM/DD/YYYY", while the service stores it as "YYYY-MM-DD". It is
 * parsed in local time, because in UTC a player in the Americas would turn 18 a day early.
 */

import { dateDigits } from '@quorvex/frame/dates'

export const MIN_AGE = 18

const MIN_YEAR = 1900
const MAX_AGE = 120

const DATE_INPUT = /^(\d{1,2})\/(\d{1,2})\/(\d{4})$/
const COMPLETE_DATE_INPUT = /^\d{2}\/\d{2}\/\d{4}$/
const ISO = /^(\d{4})-(\d{2})-(\d{2})/

const NO_SUCH_DATE = 'That date doesn’t exist — check the month and day.'

/** Inserts the slashes while the player types digits. */
export function maskDob(typed: string, caret?: number): string {
  const digits = dateDigits(typed, 8, caret)
  const parts = [digits.slice(0, 2), digits.slice(2, 4), digits.slice(4)]
  return parts.filter(Boolean).join('/')
}

export function dobToISO(typed: string): string | undefined {
  const [, month, day, year] = DATE_INPUT.exec(typed.trim()) ?? []
  if (!month || !day || !year || Number(year) < MIN_YEAR) return undefined
  const date = localDate(year, month, day)
  // 02/30 rolls over into March.
  if (date.getMonth() + 1 !== Number(month) || date.getDate() !== Number(day)) return undefined
  return `${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`
}

export function formatDobDisplay(dob: string | null | undefined): string {
  const [, year, month, day] = ISO.exec(dob ?? '') ?? []
  return year ? `${month}/${day}/${year}` : (dob ?? '')
}

/** Returns the age in whole years, for a date in either format. */
function ageFromDob(dob: string, today = new Date()): number | undefined {
  const born = parseDob(dob)
  if (Number.isNaN(born.getTime())) return undefined
  const hadBirthday =
    today.getMonth() > born.getMonth() ||
    (today.getMonth() === born.getMonth() && today.getDate() >= born.getDate())
  return today.getFullYear() - born.getFullYear() - (hadBirthday ? 0 : 1)
}

/** Returns what is wrong with a completely typed date, and undefined while the player is still typing. */
export function dobProblem(typed: string, today = new Date()): string | undefined {
  if (!COMPLETE_DATE_INPUT.test(typed.trim())) return undefined
  const age = dobToISO(typed) && ageFromDob(typed, today)
  if (typeof age !== 'number') return NO_SUCH_DATE
  if (age < 0) return 'That date is in the future.'
  if (age > MAX_AGE) return 'Check the year.'
  return undefined
}

export function isDobValid(typed: string, today = new Date()): boolean {
  return COMPLETE_DATE_INPUT.test(typed.trim()) && dobProblem(typed, today) === undefined
}

/**
 * Whether the player is too young. False for a missing or invalid date, because an
 * unknown age must not stop anybody here.
 */
export function isUnderMinAge(dob: string | null | undefined, today = new Date()): boolean {
  const age = dob ? ageFromDob(dob, today) : undefined
  return age !== undefined && age < MIN_AGE
}

function parseDob(dob: string): Date {
  const [, month, day, year] = DATE_INPUT.exec(dob.trim()) ?? []
  if (year && month && day) return localDate(year, month, day)
  const [, isoYear, isoMonth, isoDay] = ISO.exec(dob) ?? []
  if (isoYear && isoMonth && isoDay) return localDate(isoYear, isoMonth, isoDay)
  return new Date(dob)
}

function localDate(year: string, month: string, day: string): Date {
  return new Date(Number(year), Number(month) - 1, Number(day))
}
