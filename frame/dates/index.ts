/**
 * Formats days, times and ages for all screens. A date in a sentence follows the language of the device
 * (`formatLocalDate`). A date among other figures always looks the same (`formatDate` of `@quorvex/ui`).
 */

export { formatShortAge, formatTimeSince, relativeTime } from './ages'
export {
  addDays,
  type DayKey,
  dayKey,
  dayLabel,
  formatStartTime,
  parseDayKey,
  timeZone,
} from './days'
export { formatLocalDate } from './localDate'
export { hasPassed, nextTimeAfter } from './moments'
export { dateDigits } from './typedDate'
export { useNow } from './useNow'
