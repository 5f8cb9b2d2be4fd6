/*
 * Checks until when a limit binds the player.
 */
import type { AccountLimit } from '@quorvex/api'
import { heldUntil, willHoldUntil } from './spendingLimit'

const day = (date: number) => Date.UTC(2026, 0, date)
const weekly = {
  limit_days: 7,
  create_datetime: '2026-01-01T00:00:00Z',
  reset_datetime: '2026-01-15T00:00:00Z',
} as AccountLimit

test('a limit holds for its first period, and what replaces it counts from the one that runs', () => {
  expect(heldUntil(weekly)).toBe(day(8))
  expect(willHoldUntil(1, undefined, day(10))).toBe(day(11))
  // The running period began on January 15 - 7 = 8, so 30 days lead to day 38, which Date.UTC
  // carries over into February.
  expect(willHoldUntil(30, weekly, day(10))).toBe(day(38))
  expect(willHoldUntil(7, { ...weekly, reset_datetime: '' }, day(10))).toBe(day(17))
})
