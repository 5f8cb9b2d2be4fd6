/*
 * Checks that clockTime converts typed times, including noon and half past midnight, and returns
 * other text as it is.
 */
import { clockTime } from './clockTime'

test.each([
  ['22:00', '22:00'],
  ['10:00 PM', '22:00'],
  ['07:00 AM', '07:00'],
  [' 7 a.m.', '07:00'],
  ['12:30am', '00:30'],
  ['12 pm', '12:00'],
  ['9.15', '09:15'],
  ['700', '07:00'],
  ['', ''],
  ['noon', 'noon'],
])('quiet hours typed as "%s" are sent as "%s"', (typed, sent) => {
  expect(clockTime(typed)).toBe(sent)
})
