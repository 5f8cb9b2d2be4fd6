import { relativeTime, shortAge, timeSince } from './ages'
import { dateOfDay, dayKey, dayLabel } from './days'

const SECOND = 1_000
const MINUTE = 60 * SECOND
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

// A Wednesday.
const NOW = new Date(2026, 2, 11, 15, 30)
const ago = (ms: number) => NOW.getTime() - ms

test.each([
  [timeSince, 59 * SECOND, 'just now'],
  [timeSince, MINUTE, '1 minute ago'],
  [timeSince, 59 * MINUTE, '59 minutes ago'],
  [timeSince, 119 * MINUTE, 'an hour ago'],
  [timeSince, 2 * HOUR, '2 hours ago'],
  [shortAge, -MINUTE, 'now'],
  [shortAge, 59 * SECOND, 'now'],
  [shortAge, MINUTE, '1m'],
  [shortAge, HOUR - SECOND, '59m'],
  [shortAge, HOUR, '1h'],
  [shortAge, DAY - SECOND, '23h'],
  [shortAge, DAY, '1d'],
  [shortAge, 12 * DAY, '12d'],
  [relativeTime, 44 * SECOND, 'just now'],
  [relativeTime, 5 * MINUTE, '5m'],
  [relativeTime, DAY, 'Tue'],
  [relativeTime, 7 * DAY, 'Mar 4'],
])('%p formats an age of %d ms as "%s"', (tell, ms, text) => {
  expect(tell(ago(ms), NOW.getTime())).toBe(text)
})

test('the age of an invalid date is an empty string', () => {
  expect([shortAge, relativeTime].map(tell => tell('soon'))).toEqual(['', ''])
})

// The tests run in an American time zone, where a key parsed as UTC would be the day before.
test('a day key converts to the start of that day and back', () => {
  expect(dayKey(dateOfDay('2026-03-11'))).toBe('2026-03-11')
  expect(dateOfDay('2026-03-11').getHours()).toBe(0)
})

test.each([
  [new Date(2026, 2, 12), 'Today'],
  [new Date(2026, 2, 11, 0, 1), 'Today'],
  [new Date(2026, 2, 10, 23, 59), 'Yesterday'],
  [new Date(2026, 2, 5), 'Thursday'],
  [new Date(2026, 2, 4), 'March 4'],
  ['soon', 'Earlier'],
])('dayLabel of the date %s is "%s"', (date, label) => {
  expect(dayLabel(date, NOW)).toBe(label)
})
