/**
 * Formats days, times and ages for all screens. A date in a sentence follows the language of the device
 * (`localDate`). A date among other figures always looks the same (`formatDate` of `@quorvex/ui`).
 */

export { relativeTime, shortAge, timeSince } from './ages'
export { type DayKey, dateOfDay, dayKey, dayLabel, daysFrom, startText, timeZone } from './days'
export { localDate } from './localDate'
export { hasPassed, nextOf } from './moments'
export { dateDigits } from './typedDate'
export { useNow } from './useNow'
