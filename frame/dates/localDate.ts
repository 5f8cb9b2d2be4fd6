import { serviceTime } from '@quorvex/platform/serviceTime'
import { type DateValue, timeOf } from '@quorvex/ui'
import { isThisWeek } from './moments'

const DAY = { month: 'short', day: 'numeric' } as const
const TIME = { hour: 'numeric', minute: '2-digit' } as const

const FORMATS = {
  /** "Mar 4" */
  day: DAY,
  /** "March 4" */
  longDay: { month: 'long', day: 'numeric' },
  /** "Mar 4, 2026" */
  date: { dateStyle: 'medium' },
  /** "Mar 4, 2026, 7:30 PM" */
  dateTime: { dateStyle: 'medium', timeStyle: 'short' },
  /** "7:30 PM" */
  time: TIME,
  /** "Mar 4, 7:30 PM" */
  dayTime: { ...DAY, ...TIME },
  /** "Wed, Mar 4, 7:30 PM" */
  weekdayDayTime: { weekday: 'short', ...DAY, ...TIME },
  /** "Wednesday, Mar 4, 7:30 PM" */
  longWeekdayDayTime: { weekday: 'long', ...DAY, ...TIME },
  /** "Wed 7:30 PM"; in another week "Wed, Mar 4, 7:30 PM" */
  weekdayTime: { weekday: 'short', ...TIME },
  /** "Wednesday" */
  weekday: { weekday: 'long' },
  /** "Wed" */
  shortWeekday: { weekday: 'short' },
} as const satisfies Record<string, Intl.DateTimeFormatOptions>

type LocalFormat = keyof typeof FORMATS

// Formatters are cached, because creating one takes longer than rendering a card. Each keeps the time zone in
// which it was created, so there is one for each offset.
const formatters = new Map<string, Intl.DateTimeFormat>()

/**
 * Formats a date in the player's language and time zone. Returns an empty
 * string for a missing or invalid date.
 */
export function formatLocalDate(value: DateValue, format: LocalFormat): string {
  const time = timeOf(value)
  if (Number.isNaN(time)) return ''
  const needsDate = format === 'weekdayTime' && !isThisWeek(time, serviceTime())
  return formatterOf(needsDate ? 'weekdayDayTime' : format).format(time)
}

function formatterOf(format: LocalFormat): Intl.DateTimeFormat {
  const name = `${format} ${new Date().getTimezoneOffset()}`
  const formatter = formatters.get(name) ?? new Intl.DateTimeFormat(undefined, FORMATS[format])
  formatters.set(name, formatter)
  return formatter
}
