import type { AccountLimit, AccountSnooze } from '@quorvex/api'
import { getEmptyCardAccount } from '@quorvex/wallet/core'
import { depositProblem, depositRoom } from './restraints'

const card = { ...getEmptyCardAccount(), account_label: 'VISA' }
const END = '2026-03-04T12:00:00'
const BEFORE = Date.parse(END) - 1
const limits = { card_daily_limit: 300, last_days_card_deposits: 100 }

const pause = { status: 'active', end_datetime: END } as AccountSnooze
const limit = (limit_amount: number, current_amount: number) =>
  ({ status: 'active', limit_amount, current_amount, reset_datetime: END }) as AccountLimit

const UNTIL = /Mar 4, 12:00.PM\.$/
const LEAVES_30 = /^Your spending limit leaves \$30\.00 until /
const DAILY = 'Card deposits are limited to $300.00 a day. $200.00 left.'

test.each([
  ['nothing known', {}, 200, 200],
  ['a pause', { pause }, 200, UNTIL],
  [
    'a pause that nobody knows the end of',
    { pause: { ...pause, end_datetime: '' } },
    200,
    /account\.$/,
  ],
  ['all that the own limit leaves', { limit: limit(50, 20) }, 30, 30],
  ['a cent more', { limit: limit(50, 20) }, 30.01, LEAVES_30],
  ['an own limit above that of the day', { limit: limit(1000, 20) }, 200.01, DAILY],
  ['a limit taken back', { limit: { ...limit(50, 20), status: 'removed' } }, 200, 200],
])('a deposit meets %s', (_what, restraints, amount, told) => {
  const problem = depositProblem(amount, card, { ...restraints, now: BEFORE }, limits)
  if (typeof told === 'number') expect(problem).toBeUndefined()
  else expect(problem).toMatch(told)
})

test('a pause and what was spent count until their end', () => {
  const restraints = { pause, limit: limit(50, 50) }
  const room = (now: number) => depositRoom(card, { ...restraints, now }, limits)
  expect([room(BEFORE), room(BEFORE + 1)]).toEqual([0, 50])
  expect(depositProblem(50, card, { ...restraints, now: BEFORE + 1 }, limits)).toBeUndefined()
})
