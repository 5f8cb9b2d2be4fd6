/*
 * Checks the text helpers of the ticket fields with tables of typed text and expected text,
 * including empty fields, limits and rounding.
 */
import { groupAmount, isAmountInput, parseLine, stepAmount, stepLine, stepPrice } from './entries'

test.each([
  ['12.5', 5, '18'],
  ['3', -5, ''],
  ['', 5, '5'],
  ['1.', 1, '2'],
])('the amount "%s" steps by %s to "%s"', (text, step, expected) => {
  // 12.5 + 5 is 17.5, which rounds to 18. 3 − 5 is clamped to 0, which empties the field.
  expect(stepAmount(text, step)).toBe(expected)
})

test.each([
  ['', 1, 'cents', '51'],
  ['99', 1, 'cents', '99'],
  ['1', -1, 'percent', '1'],
  ['+150', 1, 'american', '+144'],
  ['−150', -1, 'american', '-144'],
] as const)('the price "%s" steps by %s in %s to "%s"', (text, step, format, expected) => {
  // +150 is 40 cents, and one cent more is 41, or +144. Empty text starts from 50 cents.
  expect(stepPrice(text, step, format)).toBe(expected)
})

test.each([
  ['0.5', -1, 'over', '0'],
  ['0', -1, 'over', '0'],
  ['0', -1, 'away', '-0.5'],
  ['-5.5', -1, 'home', '-6'],
  ['', 1, 'under', '0.5'],
])('the line "%s" steps by %s for %s to "%s"', (text, steps, side, expected) => {
  // Steps count halves: "-5.5" is -11 halves, and one fewer is -12, or "-6".
  expect(stepLine(text, steps, side)).toBe(expected)
})

test('a valid line is a multiple of 0.5', () => {
  expect(['-5.5', '47', '-5.3', '', '-'].map(parseLine)).toEqual([
    -5.5,
    47,
    undefined,
    undefined,
    undefined,
  ])
})

test('an amount has at most two decimals', () => {
  expect(['', '0.', '12.50', '.5'].every(isAmountInput)).toBe(true)
  expect(['12.505', '-1', '1.2.3'].some(isAmountInput)).toBe(false)
})

test.each([
  ['1234567', '1,234,567'],
  ['1250.5', '1,250.5'],
  ['999.', '999.'],
  ['0.1234', '0.1234'],
])('the amount "%s" is shown as "%s"', (text, expected) => {
  expect(groupAmount(text)).toBe(expected)
})
