/*
 * Checks the shape of the month grid, the short format of a day's result and the strength of its
 * colour.
 */
import { buildMonthGrid, signed, tintStrength } from './calendar'

// The numbers are the blanks before the first day, the days and the weeks. August 2026 starts on a
// Saturday: 5 blanks and 31 days fill 36 slots, which takes 6 weeks.
test.each([
  ['starts on a Sunday', new Date(2026, 1, 14), 6, 28, 5],
  ['starts on a Monday', new Date(2026, 5, 30), 0, 30, 5],
  ['fills four weeks', new Date(2021, 1, 1), 0, 28, 4],
  ['needs six weeks', new Date(2026, 7, 1), 5, 31, 6],
])('the calendar shows all days of a month that %s', (_case, month, blanks, days, weeks) => {
  const grid = buildMonthGrid(month)
  const slots = grid.flat()
  expect(grid).toHaveLength(weeks)
  expect(slots).toHaveLength(weeks * 7)
  expect(slots.findIndex(Boolean)).toBe(blanks)
  expect(slots.flatMap(day => day?.getDate() ?? [])).toEqual(
    Array.from({ length: days }, (_, index) => index + 1),
  )
})

// Losses use the minus sign "−", not a hyphen, so the expected texts must too.
test.each([
  [1234.5, '+1.2k'],
  [1000, '+1.0k'],
  [-15.4, '−15'],
  [7.5, '+7.50'],
  [3, '+3'],
  [-0.05, '−0.05'],
  [0, '0'],
])('a day’s result of %s is shown as %s', (net, text) => {
  expect(signed(net)).toBe(text)
})

// For 50 on a scale of 200, the opacity is 0.14 + 0.6 × 0.25 = 0.29.
test('the largest result of a month has the strongest colour', () => {
  expect(tintStrength(-200, 200)).toBeCloseTo(0.74)
  expect(tintStrength(50, 200)).toBeCloseTo(0.29)
  expect(tintStrength(0.4, 1)).toBeCloseTo(0.38)
})
