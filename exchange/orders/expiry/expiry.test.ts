/*
 * Checks the default expiry, the time that each kind of setting resolves to, and the caption.
 * Every call is given a fixed time in place of the service's clock, so the results don't depend on
 * when the tests run.
 */
import type { ExpiryConfig } from '@quorvex/exchange/slip'
import { defaultExpiryFor, expiryCaption, resolveExpiry } from './expiry'

const NOW = new Date('2026-03-05T12:00:00.000Z')
const START = '2026-03-05T19:30:00.000Z'
const PAST = '2026-03-05T11:00:00.000Z'

/**
 * The custom fields are filled in only to complete the type: a preset must ignore them.
 */
const choice = (preset: ExpiryConfig['preset']): ExpiryConfig => ({
  preset,
  customValue: 30,
  customUnit: 'sec',
})
const custom = (customValue: number, customUnit: ExpiryConfig['customUnit']): ExpiryConfig => ({
  preset: 'custom',
  customValue,
  customUnit,
})

test.each([
  ['at the start of a game that hasn’t begun', START, 'game'],
  ['after five minutes if the game has begun', PAST, '5m'],
  ['after five minutes if the start isn’t known', undefined, '5m'],
  ['after five minutes if the start isn’t a valid time', 'soon', '5m'],
])('by default, an order expires %s', (_what, scheduledAt, preset) => {
  // 'soon' gives an invalid date, which compares as false with any time, so it counts as an
  // unknown start.
  expect(defaultExpiryFor(scheduledAt, NOW).preset).toBe(preset)
})

// The case of 3.5 days needs a time zone whose clocks change on March 8. Three days by date end at
// 11:00 UTC instead of 12:00, and the other 12 hours lead to 23:00. Elsewhere the result would be
// midnight.
test.each([
  ['until the game starts', choice('game'), START, START],
  ['for five minutes once the game has begun', choice('game'), PAST, '2026-03-05T12:05:00.000Z'],
  ['for five minutes without a known start', choice('game'), undefined, '2026-03-05T12:05:00.000Z'],
  ['for an hour', choice('1h'), START, '2026-03-05T13:00:00.000Z'],
  ['for a year if it is good till cancelled', choice('gtc'), START, '2027-03-05T12:00:00.000Z'],
  ['for at least one of the chosen units', custom(0, 'min'), START, '2026-03-05T12:01:00.000Z'],
  ['for an hour and a half', custom(1.5, 'hour'), START, '2026-03-05T13:30:00.000Z'],
  // Daylight saving time starts on the 8th, which has only 23 hours.
  ['for 3.5 days when the clocks change', custom(3.5, 'day'), START, '2026-03-08T23:00:00.000Z'],
  ['for a year at most', custom(99_999_999, 'day'), START, '2027-03-05T12:00:00.000Z'],
  ['for a year if the number is too big', custom(1e300, 'sec'), START, '2027-03-05T12:00:00.000Z'],
])('an order lasts %s', (_what, config, scheduledAt, expected) => {
  expect(resolveExpiry(config, scheduledAt, NOW)).toBe(expected)
})

test('the caption shows the day and time when an order expires, unless the market closes earlier', () => {
  // Built from local parts because the caption shows local time: an hour later is 13:00 on
  // Thursday in whichever zone the test runs.
  const noon = new Date(2026, 2, 5, 12)
  expect(expiryCaption(choice('gtc'), START, noon)).toBe('Stays until the market closes')
  expect(expiryCaption(choice('1h'), START, noon)).toMatch(/Thu.*Mar 5.*:00/)
})
