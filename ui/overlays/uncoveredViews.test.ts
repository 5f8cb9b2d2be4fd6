/*
 * Checks where a toast lands for different lists of rectangles already in use.
 */
import { topBelow } from './uncoveredViews'

const at = (y: number, height: number) => ({ x: 0, width: 390, y, height })

test.each([
  ['a toast on an empty page has its usual position', [], 48],
  ['a toast keeps its usual position above a strip further down', [at(110, 44)], 48],
  ['a toast appears below a strip at the top', [at(70, 44)], 122],
  [
    'a toast appears below two strips, whatever their order in the list',
    [at(122, 40), at(70, 44)],
    170,
  ],
  ['a toast ignores the controls of a page that is covered by another', [at(0, 0)], 48],
])('%s', (_page, used, top) => {
  // A strip from 70 to 114 overlaps a toast from 48 to 98, so the top becomes 114 + 8 = 122.
  expect(topBelow(used, 48, 50, 8)).toBe(top)
})
