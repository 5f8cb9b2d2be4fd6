import { startOfMonth } from './months'
import type { SettledDay } from './settled'

const WEEK = 7

/** The month in weeks from Monday to Sunday; a place outside the month is empty. */
export function buildMonthGrid(month: Date): (Date | undefined)[][] {
  const first = startOfMonth(month)
  const mondayFirst = (first.getDay() + 6) % WEEK
  const days = new Date(first.getFullYear(), first.getMonth() + 1, 0).getDate()
  return Array.from({ length: Math.ceil((mondayFirst + days) / WEEK) }, (_, week) =>
    Array.from({ length: WEEK }, (_, weekday) => {
      const day = week * WEEK + weekday - mondayFirst + 1
      return day >= 1 && day <= days
        ? new Date(first.getFullYear(), first.getMonth(), day)
        : undefined
    }),
  )
}

/** The result that gets the strongest tint. In a quiet month a few cents should not look like a lot. */
export function scaleOf(days: SettledDay[]): number {
  return Math.max(1, ...days.map(({ net }) => Math.abs(net)))
}

/** How strongly a day's result is tinted, from 0.14 to 0.74. */
export function tintStrength(net: number, scale: number): number {
  return 0.14 + 0.6 * Math.min(1, Math.abs(net) / scale)
}

/** A result that fits into a day's square: "+1.2k", "−15", "+7.50". */
export function signed(net: number): string {
  const sign = net > 0 ? '+' : net < 0 ? '−' : ''
  const size = Math.abs(net)
  if (size >= 1_000) return `${sign}${(size / 1_000).toFixed(1)}k`
  return sign + (size >= 10 ? size.toFixed(0) : size.toFixed(2).replace('.00', ''))
}
