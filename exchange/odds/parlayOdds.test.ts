import { combinedDecimal, decimalToAmerican, parlayLegOdds } from './parlayOdds'

test.each([
  [0.5, -100],
  [0.5000001, -100],
  [0.4999, 100],
  [0.6, -150],
  [0.4, 150],
  [0, 9900],
  [1, -9900],
])('the price %d is sent as %d', (price, odds) => {
  expect(parlayLegOdds(price)).toBe(odds)
})

test.each([
  ['a single even chance', [0.5], 100],
  ['two even chances', [0.5, 0.5], 300],
  ['a favourite', [0.8], -400],
  ['nothing', [], 0],
])('%s together pay %d', (_what, prices, odds) => {
  expect(decimalToAmerican(combinedDecimal(prices))).toBe(odds)
})
