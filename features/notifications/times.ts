const MINUTE = 60
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR
const WEEK = 7 * DAY

const named = (date: Date, options: Intl.DateTimeFormatOptions) =>
  new Intl.DateTimeFormat(undefined, options).format(date)

/** How long ago something happened, as short as it can be said. */
export function relativeTime(time: string | undefined, now = Date.now()): string {
  const date = new Date(time ?? '')
  if (Number.isNaN(date.getTime())) return ''
  const seconds = Math.max(0, Math.floor((now - date.getTime()) / 1_000))
  if (seconds < 45) return 'just now'
  if (seconds < HOUR) return `${Math.floor(seconds / MINUTE)}m`
  if (seconds < DAY) return `${Math.floor(seconds / HOUR)}h`
  if (seconds < WEEK) return named(date, { weekday: 'short' })
  return named(date, { month: 'short', day: 'numeric' })
}

/** The heading under which a time stands in a list. */
export function dayLabel(time: string | undefined, now = new Date()): string {
  const date = new Date(time ?? '')
  if (Number.isNaN(date.getTime())) return 'Earlier'
  // Rounded: a day may have 23 or 25 hours.
  const days = Math.round((startOfDay(now) - startOfDay(date)) / (DAY * 1_000))
  if (days <= 0) return 'Today'
  if (days === 1) return 'Yesterday'
  return named(date, days < 7 ? { weekday: 'long' } : { month: 'long', day: 'numeric' })
}

function startOfDay(date: Date): number {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime()
}
