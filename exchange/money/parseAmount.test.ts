/*
 * Checks how money text becomes a number: strictly for a whole field, and leniently for text that
 * only begins with an amount.
 */
import { cleanAmountInput, parseAmount, parseLeadingAmount } from './parseAmount'

test.each([
  ['', 0],
  ['20', 20],
  ['$20', 20],
  [' 12.5 ', 12.5],
  ['.5', 0.5],
  ['25.', 25],
  ['2.505', 2.51],
  ['1,000', 1000],
  ['$1,250,000.50', 1_250_000.5],
  ['100,', 100],
  ['100,5', 100.5],
  ['1.250,50', 1250.5],
  ['-5', -5],
  ['free', Number.NaN],
  ['1,00,0', Number.NaN],
  ['1.2.3', Number.NaN],
  ['20 dollars', Number.NaN],
])('the typed amount "%s" is parsed as %d', (text, amount) => {
  expect(parseAmount(text)).toBe(amount)
})

test('an amount is parsed the same, whether it is typed or pasted', () => {
  for (const [typed, amount] of [
    ['$1,000', 1000],
    ['12,50', 12.5],
    ['1,250.505', 1250.5],
  ] as const) {
    // Each key is filtered together with the text before it, so the last 5 of 1,250.505 is dropped
    // before rounding could make it 1250.51.
    const text = [...typed].reduce((before, key) => cleanAmountInput(before + key), '')
    expect([parseAmount(text), parseAmount(cleanAmountInput(typed))]).toEqual([amount, amount])
  }
})

test.each([
  ['12.5', 12.5],
  ['7.5 dollars', 7.5],
  ['1,000 please', 1000],
  ['1.239', 1.24],
  ['', 0],
  ['-5', 0],
  ['ten', 0],
])('the text "%s" in a stake field is parsed as %d', (text, amount) => {
  // The leading pattern allows no minus sign, so "-5" gives 0 here, whereas `parseAmount` returns
  // -5.
  expect(parseLeadingAmount(text)).toBe(amount)
})
