/*
 * Checks the age texts and the challenge headline against a constant `NOW`, so that no result
 * depends on the clock.
 */
import { challengerIds, headlineOf } from './bars/challengers'
import { timeAgo } from './terms'

const NOW = Date.parse('2026-01-05T12:00:00Z')
const MINUTE = 60_000

// Halves round up: 90 minutes are 1.5 hours and give 2h, 36 hours are 1.5 days and give 2d. Twenty
// seconds round to 0 and are lifted to 1m.
test.each([
  ['1m ago', -MINUTE / 3],
  ['59m ago', -59 * MINUTE],
  ['2h ago', -90 * MINUTE],
  ['2d ago', -36 * 60 * MINUTE],
  [undefined, 5 * MINUTE],
])('timeAgo returns "%s" for a time %d ms from now', (text, distance) => {
  expect(timeAgo(new Date(NOW + distance).toISOString(), NOW)).toBe(text)
})

test('the headline names the first challenger, and counts each other challenger once', () => {
  const challengers = challengerIds(
    ['7', '8', undefined, '7', '9'].map(player_id => ({ opponent: { player_id } })),
  )
  expect(challengers).toEqual(['7', '8', '9'])
  expect(headlineOf('@ann', challengers.length)).toBe('@ann and 2 others challenged you')
  expect(headlineOf('@ann', 2)).toBe('@ann and 1 other challenged you')
  expect(headlineOf(undefined, 0)).toBe('Someone challenged you')
})
