/*
 * Checks the odds of single legs and of whole parlays, whose payouts are multiplied.
 */
import { combinedDecimal, decimalToAmerican, parlayLegOdds } from './parlayOdds'

test.each([
  [0.5, -100],
  [0.5000001, -100],
  [0.4999, 100],
  [0.6, -150],
  [0.4, 150],
  [0, 9900],
  [1, -9900],
])('the price %d of a parlay’s leg is sent as American odds of %d', (price, odds) => {
  expect(parlayLegOdds(price)).toBe(odds)
})

test.each([
  ['one leg with an even chance', [0.5], 100],
  ['two legs with even chances', [0.5, 0.5], 300],
  ['one leg on a favourite', [0.8], -400],
  ['no legs', [], 0],
])('a parlay with %s (%j) has American odds of %d', (_what, prices, odds) => {
  // Two even legs pay 2 * 2 = 4 per dollar, hence +300; no legs leave 1, hence 0.
  expect(decimalToAmerican(combinedDecimal(prices))).toBe(odds)
})
