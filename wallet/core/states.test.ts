/*
 * Checks the conversion of state names to codes, both at once and during typing.
 */
import { cleanStateInput, normalizeState } from './states'

test.each([
  [' new york ', 'NY'],
  ['District of Columbia', 'DC'],
  ['ca', 'CA'],
  ['Puerto Rico', ''],
])('normalizeState turns "%s" into "%s"', (region, code) => {
  expect(normalizeState(region)).toBe(code)
})

test.each([
  ['New York', 'NY'],
  ['West Virginia', 'WV'],
  ['Arkansas', 'AR'],
  ['tx', 'TX'],
  ['1 t-x2', 'TX'],
])('typing "%s" letter by letter into the state field gives "%s"', (name, code) => {
  // Each result is fed back in, as in a controlled field. "Arkansas" and "West Virginia" end in
  // other states' names, which mustn't match.
  expect([...name].reduce((text, letter) => cleanStateInput(text + letter), '')).toBe(code)
})
