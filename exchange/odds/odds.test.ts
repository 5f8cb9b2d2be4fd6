/*
 * Checks prices in both directions: from fractions of a dollar or American odds to text, and from
 * typed text back to whole cents. It also covers how buying and selling round a price, since both
 * must leave whole cents alone.
 */
import { buyPrice, sellPrice } from '@quorvex/exchange/money'
import type { OddsFormat } from '@quorvex/frame/player'
import { priceToAmerican } from './american'
import { formatAmericanAs, formatOdds } from './odds'
import { centsToOddsInput, parseOddsToCents } from './oddsInput'

test.each([
  [0.5, '50¢', '50%', '+100'],
  [0.51, '51¢', '51%', '-104'],
  [0.49, '49¢', '49%', '+104'],
  [0.6, '60¢', '60%', '-150'],
  // Exactly +212.5, which rounds up.
  [0.32, '32¢', '32%', '+213'],
  // American odds are limited to those of 1¢ and 99¢.
  [0.999, '100¢', '100%', '-9900'],
  [0.001, '0¢', '0%', '+9900'],
  [0, '—', '—', '—'],
  [-0.2, '—', '—', '—'],
  [undefined, '—', '—', '—'],
])('the price %s is shown as %s, %s or %s', (price, cents, percent, american) => {
  expect(formatOdds(price, 'cents')).toBe(cents)
  expect(formatOdds(price, 'percent')).toBe(percent)
  expect(formatOdds(price, 'american')).toBe(american)
})

test('a missing price is shown as the caller’s placeholder, even if that is empty', () => {
  // A default parameter replaces only undefined, so an empty placeholder is kept.
  expect(formatOdds(undefined, 'american', { placeholder: '' })).toBe('')
  expect(formatAmericanAs(0, 'cents', { placeholder: 'none' })).toBe('none')
})

test.each([
  [-150, 'cents', '60¢'],
  [150, 'percent', '40%'],
  // Shown as sent: the nearest price, 52¢, would give -108.
  [-110, 'american', '-110'],
  [0, 'american', '—'],
] as const)('American odds of %s in the format "%s" are shown as %s', (odds, format, text) => {
  expect(formatAmericanAs(odds, format)).toBe(text)
})

test.each<[string | undefined, OddsFormat, number]>([
  [' 53¢ ', 'cents', 53],
  ['5.9', 'percent', 5],
  ['120', 'cents', 120],
  ['even', 'cents', Number.NaN],
  ['-', 'cents', Number.NaN],
  ['', 'cents', Number.NaN],
  [undefined, 'american', Number.NaN],
  ['−150', 'american', 60],
  ['+150', 'american', 40],
  ['–100', 'american', 50],
  ['-9900', 'american', 99],
  ['+20000', 'american', 0],
  ['+99', 'american', Number.NaN],
  ['0', 'american', Number.NaN],
])('the typed price %j in the format "%s" is parsed as %s cents', (typed, format, cents) => {
  // Parsing keeps only the leading whole number, so "5.9" becomes 5. The range isn't checked here:
  // "120" stays 120, and +20000 is 100 / 20100, about 0.005, which ends as 0 cents.
  expect(parseOddsToCents(typed, format)).toBe(cents)
})

test('every price from 1¢ to 99¢ can be shown in a price field and parsed again, in every format', () => {
  for (let cents = 1; cents <= 99; cents += 1) {
    for (const format of ['cents', 'percent', 'american'] as const) {
      // American odds are rounded, yet each stays close enough to find its own cent again: 32¢ is
      // shown as +213, and 100 / 313 is 0.3195, which rounds back to 32.
      expect(parseOddsToCents(centsToOddsInput(cents, format), format)).toBe(cents)
    }
    // An even price takes the positive branch, because only chances above 0.5 become negative. At
    // 51¢ the odds are already -104.
    expect(priceToAmerican(cents / 100)).not.toBe(-100)
  }
})

test('prices in whole cents aren’t rounded when buying or selling', () => {
  for (let cents = 1; cents <= 99; cents += 1) {
    expect(buyPrice(cents / 100)).toBe(cents / 100)
    // In floating point 0.29 * 100 is 28.999999999999996, so plain rounding down would sell a 29¢
    // contract for 28¢.
    expect(sellPrice(cents / 100)).toBe(cents / 100)
  }
})

test.each([
  [0.531, 0.54, 0.53],
  [0.999, 0.99, 0.99],
  [0.001, 0.01, 0.01],
  ['0.4', 0.4, 0.4],
  [0, 0, 0],
  [-0.2, -0.2, -0.2],
  ['free', 0, 0],
  [undefined, 0, 0],
])('the price %j is rounded to %s when buying and to %s when selling', (price, bought, sold) => {
  // Text that isn't a number counts as 0, and prices of 0 or less are returned unchanged instead
  // of being raised to 1¢.
  expect(buyPrice(price)).toBe(bought)
  expect(sellPrice(price)).toBe(sold)
})
