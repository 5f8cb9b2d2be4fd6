/*
 * Turns amounts, fee rates and transaction statuses into the text that the wallet shows, and
 * checks amounts against their limits. The functions keep no state, and the limit messages use the
 * same money format as the rest.
 */
import { invalid, type Validation } from './cards'

/** Formats dollars without thousands separators. */
export function formatCurrency(amount: number): string {
  return `$${amount.toFixed(2)}`
}

export function formatFeePercentage(rate: number): string {
  // The rate is a fraction: 0.045 becomes '4.5%'.
  return `${(rate * 100).toFixed(1)}%`
}

export function validateAmount(amount: number, minimum: number, maximum?: number): Validation {
  // Written as a negation so that NaN is refused too; `amount < minimum` would let it through.
  if (!(amount >= minimum)) return invalid(`Minimum amount is ${formatCurrency(minimum)}`)
  // Compares with undefined, so a maximum of 0 still counts as a limit. An amount equal to either
  // limit is accepted.
  if (maximum !== undefined && amount > maximum) {
    return invalid(`Maximum amount is ${formatCurrency(maximum)}`)
  }
  return { valid: true }
}

type StatusText = { label: string; color: string }

const PENDING_COLOR = '#f59e0b'
const SUCCESS_COLOR = '#22c55e'
const ERROR_COLOR = '#ef4444'
const NEUTRAL_COLOR = '#6b7280'

const TRANSACTION_STATUSES: Record<string, StatusText> = {
  posted: { label: 'Processing', color: PENDING_COLOR },
  settled: { label: 'Completed', color: SUCCESS_COLOR },
  failed: { label: 'Failed', color: ERROR_COLOR },
  error: { label: 'Failed', color: ERROR_COLOR },
  cancelled: { label: 'Cancelled', color: NEUTRAL_COLOR },
  chargeback: { label: 'Chargeback', color: ERROR_COLOR },
  pending: { label: 'Pending', color: PENDING_COLOR },
  redirect: { label: 'Redirecting', color: '#3b82f6' },
}

export function formatTransactionStatus(status: string): StatusText {
  // A status that isn't in the table is shown as it came, in the neutral colour.
  return TRANSACTION_STATUSES[status] ?? { label: status, color: NEUTRAL_COLOR }
}

export function lastFour(text = ''): string {
  return text.slice(-4)
}
