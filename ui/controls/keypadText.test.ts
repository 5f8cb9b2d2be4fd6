/*
 * Runs the keypad's two pure text functions through tables of text, key and expected result.
 */
import { applyKey, dropThousandsComma } from './keypadText'

// The limit of nine counts digits only, so "-12345678" still takes a ninth.
test.each([
  ['0', '7', '7'],
  ['-0', '4', '-4'],
  ['', '.', '0.'],
  ['-', '.', '-0.'],
  ['1.5', '.', '1.5'],
  ['12', 'minus', '-12'],
  ['-12', 'minus', '12'],
  ['', 'minus', '-'],
  ['', 'backspace', ''],
  ['1.', 'backspace', '1'],
  ['123456789', '0', '123456789'],
  ['-12345678', '9', '-123456789'],
] as const)('with the text "%s", the key "%s" gives "%s"', (text, key, result) => {
  expect(applyKey(text, key)).toBe(result)
})

// Only a digit after exactly two decimals, with no leading zero, removes the point.
test.each([
  ['1.25', '0', '125'],
  ['12.5', '0', '12.5'],
  ['0.50', '0', '0.50'],
  ['1.25', 'backspace', '1.25'],
] as const)(
  'if "%s" was typed with a comma, the key "%s" applies to "%s"',
  (text, key, expected) => {
    expect(dropThousandsComma(text, key)).toBe(expected)
  },
)
