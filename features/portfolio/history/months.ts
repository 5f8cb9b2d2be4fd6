import { serviceTime } from '@quorvex/platform/serviceTime'

import { formatDate } from '@quorvex/ui'

/** Months as the player's device counts them: a trade belongs to the evening it settled on. */

/** The first moment of the date's month, or of the month so many later. */
export function startOfMonth(date: Date, monthsLater = 0): Date {
  return new Date(date.getFullYear(), date.getMonth() + monthsLater, 1)
}

/** The month's first and last millisecond, as the service takes them. */
export function monthWindow(date: Date): { from: string; to: string } {
  return {
    from: startOfMonth(date).toISOString(),
    to: new Date(startOfMonth(date, 1).getTime() - 1).toISOString(),
  }
}

/** "March", or "March 2025" in another year than this one. */
export function monthTitle(month: Date, today = serviceTime()): string {
  const name = formatDate(month, 'month')
  return month.getFullYear() === today.getFullYear() ? name : `${name} ${month.getFullYear()}`
}
