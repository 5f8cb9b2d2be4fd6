/*
 * Pins down the arithmetic of a buy: the price and ceiling of an order, how its amount divides
 * between the offers and the book, what it returns, and which outcome and title a player's own
 * line leads to. The cases pass plain numbers or a small selection, without any setup.
 */
import type { SlipSelection } from '@quorvex/exchange/slip'
import {
  expectedReturn,
  hashAtLine,
  limitTerms,
  marketTerms,
  splitBuy,
  titleAtLine,
} from './buying'

// The last number is the ceiling in cents. 0.53 with a collar of 0.02 gives 55; 0.98 would reach
// 100 and is held at 99; at 0.99 the ceiling can't rise any further, so no collar is reported.
test.each([
  [
    'up to the collar more than the tapped price',
    0.53,
    0.02,
    { cents: 53, price: 0.53, hasCollar: true },
    55,
  ],
  ['at most 99¢, even with a collar', 0.98, 0.02, { cents: 98, hasCollar: true }, 99],
  ['exactly 99¢ for an offer at 99¢', 0.99, 0.02, { cents: 99, hasCollar: false }, 99],
  ['exactly 7¢ for an offer at 7¢', 0.07, 0, { cents: 7, price: 0.07, hasCollar: false }, 7],
  ['a fraction of a cent rounded up to a whole cent', 0.531, 0, { cents: 54, price: 0.54 }, 54],
  ['nothing if there is no offer', 0, 0.02, { price: 0, hasCollar: false }, 0],
])('a market order pays %s', (_what, offered, collar, expected, ceiling) => {
  const terms = marketTerms(offered, collar)
  expect(terms).toMatchObject(expected)
  expect(terms.ceiling * 100).toBeCloseTo(ceiling)
})

test.each([0, 100, Number.NaN])('%s¢ isn’t a valid price for a limit order', cents => {
  expect(limitTerms(cents)).toMatchObject({ price: 0, hasCollar: false })
})

test('a buy fills with the offers up to its maximum price, and the remainder rests on the book', () => {
  // Sizes are in dollars, like the amount. At 42¢ only the $20 level matches, so $30 of the $50
  // rests; at 58¢ the first two levels add up to $35.
  const levels = [
    { price: 0.4, size: 20 },
    { price: 0.58, size: 15 },
    { price: 0.6, size: 100 },
  ]
  expect(splitBuy(levels, 0.42, 50)).toEqual({ offered: 20, fills: 20, rests: 30 })
  // 0.57 + 0.01 is 0.5799999999999999, slightly less than the 58¢ of the second offer.
  expect(splitBuy(levels, 0.57 + 0.01, 50)).toEqual({ offered: 35, fills: 35, rests: 15 })
  expect(splitBuy(levels, 0.42, 20)).toEqual({ offered: 20, fills: 20, rests: 0 })
  expect(splitBuy([], 0.42, 50)).toEqual({ offered: 0, fills: 0, rests: 50 })
})

test.each([
  ['at its price', 0.4, 125],
  ['at its maximum price', 0.5, 115],
  ['above its maximum price', 0.51, 125],
])(
  'the return of a $50 buy at 40¢ is calculated correctly if $20 are offered %s',
  (_where, price, expected) => {
    // The ceiling is 0.4 + 0.1, or 50¢. $20 buys 50 contracts at 40¢ or 40 at 50¢, and the other
    // $30 buys 75 at 40¢, which makes 125 or 115. An offer at 51¢ is ignored, so all $50 counts at
    // 40¢: 125 again.
    const { shares, profit } = expectedReturn(50, marketTerms(0.4, 0.1), [{ price, size: 20 }])
    expect([shares, profit]).toEqual([expect.closeTo(expected), expect.closeTo(expected - 50)])
  },
)

test('a buy without a valid price has no return', () => {
  expect(expectedReturn(50, limitTerms(0))).toMatchObject({ shares: 0, profit: 0 })
})

test('a limit order at the player’s own line is for the outcome at that line, and its title shows the line', () => {
  const spread: SlipSelection = {
    order_context_hash: 'team:9:2:home:team:4:-3.5',
    price: 0.5,
    title: 'Comets -3.5',
    marketDescription: 'Spread',
    contestTitle: '',
    side: 'home',
    available: 0,
    liquid: true,
    line: -3.5,
  }
  expect(hashAtLine(spread, -5.5)).toBe('team:9:2:home:team:4:-5.5')
  expect(hashAtLine(spread, undefined)).toBe(spread.order_context_hash)
  expect(titleAtLine(spread, 2.5)).toBe('Comets +2.5')
  expect(titleAtLine(spread, -3.5)).toBeUndefined()
  // A total is shown without a sign, so the title is searched for "47.5" and not "+47.5".
  const total = { ...spread, side: 'over', title: 'Over 47.5', line: 47.5 }
  expect(titleAtLine(total, 50)).toBe('Over 50')
  expect(titleAtLine({ ...spread, line: undefined }, 3.5)).toBeUndefined()
})
