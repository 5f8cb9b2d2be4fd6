/*
 * Checks which mark a card gets when it has expired or is paused, and how much a spending limit
 * leaves, all at one fixed moment.
 */
import type { AccountLimit, AccountSnooze } from '@quorvex/api'
import { getEmptyCardAccount, getEmptyCardDetail } from '@quorvex/wallet/core'
import { hindranceOf, spendableOf } from './restraints'

const NOON = new Date(2026, 5, 15, 12).getTime()
/**
 * The date names the first of the month, yet the card stays usable throughout that month: on June
 * 15 a June card passes and a May card has expired.
 */
const cardUntil = (month: string) => ({
  ...getEmptyCardAccount(),
  card_detail: { ...getEmptyCardDetail(), expiration_date: `${month}-01T12:00:00.000Z` },
})
const pausedUntil = (end_datetime: string) => ({ status: 'active', end_datetime }) as AccountSnooze

test.each([
  ['in its last month', '2026-06', undefined, undefined],
  ['a month later', '2026-05', undefined, 'Expired'],
  ['paused', '2026-06', '2026-06-20T12:00:00Z', 'Paused until Jun 20'],
  ['paused without an end', '2026-06', '', 'Paused'],
  ['after its pause', '2026-06', '2026-06-10T12:00:00Z', undefined],
])('a card %s', (_case, month, end, mark) => {
  const pause = end === undefined ? null : pausedUntil(end)
  expect(hindranceOf(cardUntil(month), pause, NOON)?.mark).toBe(mark)
})

test.each([
  ['of a period that runs', '2026-06-20T12:00:00Z', 10],
  ['whose period has ended', '2026-06-15T11:00:00Z', 50],
  ['that tells no end', '', 10],
])('a limit %s leaves its rest', (_case, reset_datetime, left) => {
  // The spent amount is a string here, so it must be read as a number first: 50 - 40 leaves 10.
  const limit = { status: 'active', limit_amount: 50, current_amount: '40', reset_datetime }
  expect(spendableOf(limit as AccountLimit, NOON)).toBe(left)
})
