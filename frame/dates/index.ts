/**
 * Days, times and ages, once for all screens. A date among other figures reads as `formatDate` of
 * `@quorvex/ui` writes it; a date in a sentence reads as the player's device writes it.
 */

export { relativeTime, shortAge, timeSince } from './ages'
export { type DayKey, dateOfDay, dayKey, dayLabel, daysFrom, startText, timeZone } from './days'
export { localDate } from './localDate'
export { hasPassed, nextOf } from './moments'
export { dateDigits } from './typedDate'
export { useNow } from './useNow'
