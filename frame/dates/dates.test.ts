/*
 * Checks the texts for ages and days at the values where the wording changes, against a fixed
 * local time.
 */
import { formatShortAge, formatTimeSince, relativeTime } from './ages'
import { dayKey, dayLabel, parseDayKey } from './days'

const SECOND = 1_000
const MINUTE = 60 * SECOND
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

// A Wednesday.
const NOW = new Date(2026, 2, 11, 15, 30)
const ago = (ms: number) => NOW.getTime() - ms

test.each([
  [formatTimeSince, 59 * SECOND, 'just now'],
  [formatTimeSince, MINUTE, '1 minute ago'],
  [formatTimeSince, 59 * MINUTE, '59 minutes ago'],
  [formatTimeSince, 119 * MINUTE, 'an hour ago'],
  [formatTimeSince, 2 * HOUR, '2 hours ago'],
  [formatShortAge, -MINUTE, 'now'],
  [formatShortAge, 59 * SECOND, 'now'],
  [formatShortAge, MINUTE, '1m'],
  [formatShortAge, HOUR - SECOND, '59m'],
  [formatShortAge, HOUR, '1h'],
  [formatShortAge, DAY - SECOND, '23h'],
  [formatShortAge, DAY, '1d'],
  [formatShortAge, 12 * DAY, '12d'],
  [relativeTime, 44 * SECOND, 'just now'],
  [relativeTime, 5 * MINUTE, '5m'],
  [relativeTime, DAY, 'Tue'],
  [relativeTime, 7 * DAY, 'Mar 4'],
])('%p formats an age of %d ms as "%s"', (format, ms, text) => {
  // A date one minute ahead gives "now", because ages are never below 0. At exactly 7 days the
  // weekday would be ambiguous, so the date appears.
  expect(format(ago(ms), NOW.getTime())).toBe(text)
})

test('the age of an invalid date is an empty string', () => {
  // An invalid date makes the age NaN, which passes through `Math.max` and has to be caught before
  // the comparisons.
  expect([formatShortAge, relativeTime].map(format => format('soon'))).toEqual(['', ''])
})

// The tests run in an American time zone, where a key parsed as UTC would be the day before.
test('a day key converts to the start of that day and back', () => {
  expect(dayKey(parseDayKey('2026-03-11'))).toBe('2026-03-11')
  expect(parseDayKey('2026-03-11').getHours()).toBe(0)
})

test.each([
  [new Date(2026, 2, 12), 'Today'],
  [new Date(2026, 2, 11, 0, 1), 'Today'],
  [new Date(2026, 2, 10, 23, 59), 'Yesterday'],
  [new Date(2026, 2, 5), 'Thursday'],
  [new Date(2026, 2, 4), 'March 4'],
  ['soon', 'Earlier'],
])('dayLabel of the date %s is "%s"', (date, label) => {
  // Days are counted between midnights, so 23:59 on March 10 is already "Yesterday". Where the
  // clocks go forward on March 8, the midnights of March 4 and 11 are an hour short of 7 days
  // apart, which rounding corrects.
  expect(dayLabel(date, NOW)).toBe(label)
})
