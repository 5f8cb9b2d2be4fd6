import { combinedOdds } from './odds'

test.each([
  ['a favourite on both legs, which ends on a half', [0.85, 0.8], -212],
  ['even money twice', [0.5, 0.5], 300],
  ['outsiders', [0.4, 0.4], 525],
])('the odds of %s are those that the player was shown', (_legs, prices, odds) => {
  expect(combinedOdds(prices)).toBe(odds)
})
