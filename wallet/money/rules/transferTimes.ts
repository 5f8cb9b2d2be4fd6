import type { DepositLimit, PaymentTransaction, WithdrawLimit } from '@quorvex/api'
import { clearsOn } from './walletMoney'

const CLEARING = ['pending', 'posted']
const UNMADE = ['failed', 'error', 'cancelled']
const WEEK_MS = 7 * 24 * 3_600_000

/** The day by which all deposits have cleared: the latest of them is the last. */
export function allClearOn(transactions: PaymentTransaction[], limit?: DepositLimit): Date {
  const [latest] = timesOf(transactions, 'debit', status => CLEARING.includes(status))
  return latest === undefined ? clearsOn(limit) : clearsOn(limit, new Date(latest))
}

/**
 * When a week's withdrawals are used up: the moment at which one more may go out, for each counts for seven days.
 * Nothing when the transfers read so far don't tell.
 */
export function withdrawsAgainAt(
  transactions: PaymentTransaction[],
  { withdraws_per_week = 0 }: WithdrawLimit,
): Date | undefined {
  const sent = timesOf(transactions, 'credit', status => !UNMADE.includes(status))
  const first = sent[withdraws_per_week - 1]
  return first === undefined ? undefined : new Date(first + WEEK_MS)
}

/** The newest first. */
function timesOf(
  transactions: PaymentTransaction[],
  type: PaymentTransaction['transaction_type'],
  counts: (status: string) => boolean,
): number[] {
  return transactions
    .filter(({ transaction_type, status }) => transaction_type === type && counts(status))
    .map(({ create_datetime }) => Date.parse(create_datetime))
    .sort((a, b) => b - a)
}
