import { refused, type Validation } from './cards'

/** Formats dollars without thousands separators. */
export function formatCurrency(amount: number): string {
  return `$${amount.toFixed(2)}`
}

export function formatFeePercentage(rate: number): string {
  return `${(rate * 100).toFixed(1)}%`
}

export function validateAmount(amount: number, minimum: number, maximum?: number): Validation {
  if (!(amount >= minimum)) return refused(`Minimum amount is ${formatCurrency(minimum)}`)
  if (maximum !== undefined && amount > maximum) {
    return refused(`Maximum amount is ${formatCurrency(maximum)}`)
  }
  return { valid: true }
}

type StatusText = { label: string; color: string }

const UNDER_WAY = '#f59e0b'
const DONE = '#22c55e'
const WRONG = '#ef4444'
const OVER = '#6b7280'

const TRANSACTION_STATUSES: Record<string, StatusText> = {
  posted: { label: 'Processing', color: UNDER_WAY },
  settled: { label: 'Completed', color: DONE },
  failed: { label: 'Failed', color: WRONG },
  error: { label: 'Failed', color: WRONG },
  cancelled: { label: 'Cancelled', color: OVER },
  chargeback: { label: 'Chargeback', color: WRONG },
  pending: { label: 'Pending', color: UNDER_WAY },
  redirect: { label: 'Redirecting', color: '#3b82f6' },
}

export function formatTransactionStatus(status: string): StatusText {
  return TRANSACTION_STATUSES[status] ?? { label: status, color: OVER }
}

export function lastFour(text = ''): string {
  return text.slice(-4)
}
