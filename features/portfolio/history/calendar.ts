import { startOfMonth } from './months'
import type { SettledDay } from './settled'

const WEEK = 7

/** Returns the weeks of a month, from Monday to Sunday. Days outside the month are undefined. */
export function buildMonthGrid(month: Date): (Date | undefined)[][] {
  const first = startOfMonth(month)
  const daysBeforeFirst = (first.getDay() + 6) % WEEK
  const days = new Date(first.getFullYear(), first.getMonth() + 1, 0).getDate()
  return Array.from({ length: Math.ceil((daysBeforeFirst + days) / WEEK) }, (_, week) =>
    Array.from({ length: WEEK }, (_, weekday) => {
      const day = week * WEEK + weekday - daysBeforeFirst + 1
      return day >= 1 && day <= days
        ? new Date(first.getFullYear(), first.getMonth(), day)
        : undefined
    }),
  )
}

/**
 * Returns the result that gets the strongest colour. It is at least a dollar, so that a few cents don't look
 * like a lot in a quiet month.
 */
export function tintScale(days: SettledDay[]): number {
  return Math.max(1, ...days.map(({ net }) => Math.abs(net)))
}

/** Returns the opacity of a day's colour, from 0.14 to 0.74. */
export function tintStrength(net: number, scale: number): number {
  return 0.14 + 0.6 * Math.min(1, Math.abs(net) / scale)
}

/** Formats a result so that it fits into a day of the calendar: "+1.2k", "−15", "+7.50". */
export function signed(net: number): string {
  const sign = net > 0 ? '+' : net < 0 ? '−' : ''
  const size = Math.abs(net)
  if (size >= 1_000) return `${sign}${(size / 1_000).toFixed(1)}k`
  return sign + (size >= 10 ? size.toFixed(0) : size.toFixed(2).replace('.00', ''))
}
