import { normalizeState, stateText } from './states'

test.each([
  [' new york ', 'NY'],
  ['District of Columbia', 'DC'],
  ['ca', 'CA'],
  ['Puerto Rico', ''],
])('the state of %s is "%s"', (region, code) => {
  expect(normalizeState(region)).toBe(code)
})

test.each([
  ['New York', 'NY'],
  ['West Virginia', 'WV'],
  ['Arkansas', 'AR'],
  ['tx', 'TX'],
  ['1 t-x2', 'TX'],
])('%s typed letter by letter ends as %s', (name, code) => {
  expect([...name].reduce((text, letter) => stateText(text + letter), '')).toBe(code)
})
