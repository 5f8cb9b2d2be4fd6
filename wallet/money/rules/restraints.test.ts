/*
 * Checks how the daily limit of a card, the player's own spending limit and a pause combine into
 * the largest deposit and the message for a refused one. The clock is passed in, so the cases run
 * just before the restrictions end and the last test steps over that moment. The card has 300 -
 * 100 = 200 left for the day throughout.
 */
import type { AccountLimit, AccountSnooze } from '@quorvex/api'
import { getEmptyCardAccount } from '@quorvex/wallet/core'
import { depositProblem, maxDepositToday } from './restraints'

const card = { ...getEmptyCardAccount(), account_label: 'VISA' }
/**
 * Has no time zone, so it is parsed as local time and the messages show noon wherever the tests
 * run.
 */
const END = '2026-03-04T12:00:00'
const BEFORE = Date.parse(END) - 1
const limits = { card_daily_limit: 300, last_days_card_deposits: 100 }

const pause = { status: 'active', end_datetime: END } as AccountSnooze
const limit = (limit_amount: number, current_amount: number) =>
  ({ status: 'active', limit_amount, current_amount, reset_datetime: END }) as AccountLimit

/**
 * The dot before PM accepts either a plain or a narrow no-break space, which differs between ICU
 * versions.
 */
const UNTIL = /Mar 4, 12:00.PM\.$/
const LEAVES_30 = /^Your spending limit leaves \$30\.00 until /
const DAILY = 'Card deposits are limited to $300.00 a day. $200.00 left.'

test.each([
  ['a deposit is allowed while the player’s own restrictions aren’t loaded', {}, 200, 200],
  ['a deposit with a paused payment method is refused until the pause ends', { pause }, 200, UNTIL],
  [
    'a pause without an end is reported without a date',
    { pause: { ...pause, end_datetime: '' } },
    200,
    /account\.$/,
  ],
  ['a deposit can use up the player’s own limit', { limit: limit(50, 20) }, 30, 30],
  ['a deposit above the player’s limit is refused', { limit: limit(50, 20) }, 30.01, LEAVES_30],
  ['the daily limit applies if it is the lower one', { limit: limit(1000, 20) }, 200.01, DAILY],
  ['a removed limit doesn’t apply', { limit: { ...limit(50, 20), status: 'removed' } }, 200, 200],
])('%s', (_what, restraints, amount, expected) => {
  const problem = depositProblem(amount, card, { ...restraints, now: BEFORE }, limits)
  // A number means that this amount itself is accepted.
  if (typeof expected === 'number') expect(problem).toBeUndefined()
  else expect(problem).toMatch(expected)
})

test('a pause and the spent amount stop counting when their period ends', () => {
  const restraints = { pause, limit: limit(50, 50) }
  const depositAt = (now: number) => maxDepositToday(card, { ...restraints, now }, limits)
  // The 0 comes from the limit, 50 - 50, as `maxDepositToday` doesn't look at the pause. One
  // millisecond later nothing counts as spent, and the lower of 200 and 50 applies.
  expect([depositAt(BEFORE), depositAt(BEFORE + 1)]).toEqual([0, 50])
  expect(depositProblem(50, card, { ...restraints, now: BEFORE + 1 }, limits)).toBeUndefined()
})
