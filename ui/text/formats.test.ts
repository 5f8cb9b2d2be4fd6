/*
 * Pins the exact output of the money, date and remaining-time formatters with tables of inputs and
 * expected texts.
 */
import { formatDate, formatRemaining } from './formatDate'
import { formatMoney } from './formatMoney'

// The unit is chosen before rounding. So 999,999 is divided by a thousand and rounds to "$1000k"
// instead of moving up to "m", and 99,960 gives 99.96, which rounds to "$100k".
test.each([
  [1234.5, {}, '$1,234.50'],
  [-1234.5, {}, '−$1,234.50'],
  [1234567.891, {}, '$1,234,567.89'],
  [1.005, {}, '$1.00'],
  [-0.004, {}, '−$0.00'],
  [5, { showSign: true }, '+$5.00'],
  [0, { showSign: true }, '$0.00'],
  [12, { hideZeroCents: true }, '$12'],
  [12.5, { hideZeroCents: true }, '$12.50'],
  [9999, { compact: true }, '$9,999.00'],
  [12345, { compact: true }, '$12.3k'],
  [99960, { compact: true }, '$100k'],
  [999999, { compact: true }, '$1000k'],
  [1250000, { compact: true }, '$1.3m'],
  [2500000000, { compact: true }, '$2.5b'],
  [25, { currency: 'Z' }, '25.00'],
] as const)('formatMoney formats %d with the options %j as %s', (amount, options, text) => {
  expect(formatMoney(amount, options)).toBe(text)
})

/**
 * Built from local date parts, with 0 for January, so the expected texts hold in any time zone.
 */
const SUNDAY = new Date(2025, 0, 5, 15, 7)

test.each([
  ['day', SUNDAY, 'Sun, Jan 5'],
  ['longDay', SUNDAY, 'Sunday, January 5'],
  ['dayYear', SUNDAY, 'Sun, Jan 5, 2025'],
  ['date', SUNDAY, 'Jan 5'],
  ['dateYear', SUNDAY, 'Jan 5, 2025'],
  ['time', SUNDAY, '3:07 PM'],
  ['time', new Date(2025, 0, 5, 0, 0), '12:00 AM'],
  ['time', new Date(2025, 0, 5, 12, 0), '12:00 PM'],
  ['dayTime', SUNDAY, 'Sun 3:07 PM'],
  ['full', SUNDAY, 'Sun, Jan 5 · 3:07 PM'],
  ['full', 'soon', '—'],
  ['full', undefined, '—'],
] as const)('formatDate in the format "%s" returns %s as %s', (format, value, text) => {
  expect(formatDate(value, format)).toBe(text)
})

// Parts of a second are dropped, not rounded: 59,999 ms is still "59s".
test.each([
  [0, '0s'],
  [59_999, '59s'],
  [125_000, '2m 5s'],
  [3_600_000, '1h 0m'],
  [90_000_000, '1d 1h'],
])('formatRemaining formats %d ms as %s', (ms, text) => {
  expect(formatRemaining(ms)).toBe(text)
})
