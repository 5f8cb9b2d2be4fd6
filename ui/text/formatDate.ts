export type DateValue = Date | number | string | null | undefined
export type DateFormat =
  | 'weekday'
  | 'month'
  | 'day'
  | 'dayYear'
  | 'longDay'
  | 'date'
  | 'dateYear'
  | 'time'
  | 'dayTime'
  | 'full'

// Not `Intl.DateTimeFormat`: on phones, creating one takes longer than rendering a card.
const WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday']
const MONTHS = [
  ...['January', 'February', 'March', 'April', 'May', 'June'],
  ...['July', 'August', 'September', 'October', 'November', 'December'],
]

export function timeOf(value: DateValue): number {
  return value === null || value === undefined ? Number.NaN : new Date(value).getTime()
}

/**
 * Formats a date in the device's time zone. Most dates in the app are near, so only two formats contain the
 * year. They are for events such as the end of a season, which may be in another year.
 */
export function formatDate(value: DateValue, format: DateFormat = 'full'): string {
  const when = new Date(timeOf(value))
  if (Number.isNaN(when.getTime())) return '—'

  const longWeekday = WEEKDAYS[when.getDay()] ?? ''
  const month = MONTHS[when.getMonth()] ?? ''
  const weekday = longWeekday.slice(0, 3)
  const date = `${month.slice(0, 3)} ${when.getDate()}`
  const minutes = String(when.getMinutes()).padStart(2, '0')
  const time = `${when.getHours() % 12 || 12}:${minutes} ${when.getHours() < 12 ? 'AM' : 'PM'}`

  switch (format) {
    case 'weekday':
      return weekday
    case 'month':
      return month
    case 'longDay':
      return `${longWeekday}, ${month} ${when.getDate()}`
    case 'day':
      return `${weekday}, ${date}`
    case 'dayYear':
      return `${weekday}, ${date}, ${when.getFullYear()}`
    case 'dateYear':
      return `${date}, ${when.getFullYear()}`
    case 'date':
      return date
    case 'time':
      return time
    case 'dayTime':
      return `${weekday} ${time}`
    default:
      return `${weekday}, ${date} · ${time}`
  }
}

/** Returns the two largest units of a remaining time: "1d 0h", "1h 2m", "2m 5s", "9s". */
export function formatRemaining(ms: number): string {
  const all = Math.floor(ms / 1000)
  const days = Math.floor(all / 86_400)
  const hours = Math.floor((all % 86_400) / 3_600)
  const minutes = Math.floor((all % 3_600) / 60)
  const seconds = all % 60
  if (days > 0) return `${days}d ${hours}h`
  if (hours > 0) return `${hours}h ${minutes}m`
  if (minutes > 0) return `${minutes}m ${seconds}s`
  return `${seconds}s`
}
