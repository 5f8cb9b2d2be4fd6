/*
 * Checks where `topClearOf` puts a toast among strips that must stay visible.
 */
import { topClearOf } from './keepClear'

const at = (y: number, height: number) => ({ x: 0, width: 390, y, height })

test.each([
  ['an empty page', [], 48],
  ['a strip further down', [at(110, 44)], 48],
  ['a strip at the top', [at(70, 44)], 122],
  ['two strips, told in any order', [at(122, 40), at(70, 44)], 170],
  ['a page that another covers', [at(0, 0)], 48],
])('a toast over %s covers nothing that is pressed next', (_page, used, top) => {
  // A strip from 70 to 114 overlaps a toast at 48 to 98, so its top becomes 114 + 8 = 122.
  expect(topClearOf(used, 48, 50, 8)).toBe(top)
})
