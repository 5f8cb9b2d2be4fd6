/*
 * Checks when withdrawals are possible again and when deposits have cleared, from lists of dated
 * payments.
 */
import type { PaymentTransaction } from '@quorvex/api'
import { allDepositsClearAt, nextWithdrawalAt } from './transferTimes'

const day = (date: number) => new Date(2026, 5, date, 15, 30)
/**
 * A 'credit' is a withdrawal and a 'debit' a deposit.
 */
const payment = (transaction_type: string, date: number, status = 'settled') =>
  ({ transaction_type, status, create_datetime: day(date).toISOString() }) as PaymentTransaction

test('a withdrawal counts towards the weekly limit for seven days, unless it failed', () => {
  const sent = [
    payment('credit', 7, 'pending'),
    payment('debit', 6),
    payment('credit', 5, 'failed'),
    payment('credit', 4),
    payment('credit', 3),
    payment('credit', 1),
  ]
  // Withdrawals on days 7, 4, 3 and 1 count. The third newest, on day 3, frees a place on day 10.
  expect(nextWithdrawalAt(sent, { withdraws_per_week: 3 })).toEqual(day(10))
  // Only days 7 and 4 are left, too few to find a third.
  expect(nextWithdrawalAt(sent.slice(0, 4), { withdraws_per_week: 3 })).toBeUndefined()
})

test('all deposits have cleared when the latest one has', () => {
  const made = [
    payment('credit', 7, 'pending'),
    payment('debit', 5, 'pending'),
    payment('debit', 6),
  ]
  // The settled deposit of day 6 no longer counts, so day 5 plus 4 decides.
  expect(allDepositsClearAt(made, { hold_days: 4 })).toEqual(day(9))
})
