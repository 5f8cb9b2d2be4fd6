import { serviceTime } from '@quorvex/platform/serviceTime'

import { formatDate } from '@quorvex/ui'

/** Months in the device's time zone, because a trade belongs to the local day on which it settled. */

/** Returns the start of the date's month, or of a later month. */
export function startOfMonth(date: Date, monthsLater = 0): Date {
  return new Date(date.getFullYear(), date.getMonth() + monthsLater, 1)
}

/** Returns the first and the last millisecond of the month, in the service's format. */
export function monthWindow(date: Date): { from: string; to: string } {
  return {
    from: startOfMonth(date).toISOString(),
    to: new Date(startOfMonth(date, 1).getTime() - 1).toISOString(),
  }
}

/** Returns "March", or "March 2025" if it isn't the current year. */
export function monthTitle(month: Date, today = serviceTime()): string {
  const name = formatDate(month, 'month')
  return month.getFullYear() === today.getFullYear() ? name : `${name} ${month.getFullYear()}`
}
