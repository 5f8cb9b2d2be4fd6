/*
 * Checks combined parlay odds on both sides of even money: two 0.5 legs multiply to 4, hence +300.
 */
import { combinedOdds } from './odds'

test.each([
  ['two favourites (rounded from a half)', [0.85, 0.8], -212],
  ['two even-money legs', [0.5, 0.5], 300],
  ['two outsiders', [0.4, 0.4], 525],
])('the combined odds of %s match those that the app shows', (_legs, prices, odds) => {
  expect(combinedOdds(prices)).toBe(odds)
})
