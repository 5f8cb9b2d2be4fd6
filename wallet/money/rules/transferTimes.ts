import type { DepositLimit, PaymentTransaction, WithdrawLimit } from '@quorvex/api'
import { clearsOn } from './walletMoney'

const CLEARING_STATUSES = ['pending', 'posted']
const FAILED_STATUSES = ['failed', 'error', 'cancelled']
const WEEK_MS = 7 * 24 * 3_600_000

/** Returns when all deposits will have cleared. The latest one clears last. */
export function allDepositsClearAt(transactions: PaymentTransaction[], limit?: DepositLimit): Date {
  const [latest] = timesOf(transactions, 'debit', status => CLEARING_STATUSES.includes(status))
  return latest === undefined ? clearsOn(limit) : clearsOn(limit, new Date(latest))
}

/**
 * Returns when the player can withdraw again after reaching the weekly limit. Each withdrawal counts for
 * seven days. Undefined if too few transactions are loaded to tell.
 */
export function nextWithdrawalAt(
  transactions: PaymentTransaction[],
  { withdraws_per_week = 0 }: WithdrawLimit,
): Date | undefined {
  const sent = timesOf(transactions, 'credit', status => !FAILED_STATUSES.includes(status))
  const first = sent[withdraws_per_week - 1]
  return first === undefined ? undefined : new Date(first + WEEK_MS)
}

/** Returns when the matching transactions were created, newest first. */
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
