import { typeKey } from './keypadText'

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
] as const)('"%s" and %s give "%s"', (text, key, result) => {
  expect(typeKey(text, key)).toBe(result)
})
