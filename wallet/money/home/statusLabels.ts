import type { BadgeProps } from '@quorvex/ui'

type Row = { status: string; description: string }

/** Labels on the wallet's home page. They differ between deposits and withdrawals. */
const HOME_LABELS: Record<string, [deposit: string, withdrawal: string]> = {
  processing: ['Clearing', 'Processing'],
  pending: ['Clearing', 'Processing'],
  complete: ['Cleared', 'Sent'],
  completed: ['Cleared', 'Sent'],
  settled: ['Cleared', 'Sent'],
  posted: ['Cleared', 'Sent'],
  transaction_pending: ['Unfinished', 'Unfinished'],
  redirect: ['Unfinished', 'Unfinished'],
  failed: ['Declined', 'Declined'],
  error: ['Declined', 'Declined'],
  declined: ['Declined', 'Declined'],
  cancelled: ['Cancelled', 'Cancelled'],
  canceled: ['Cancelled', 'Cancelled'],
  voided: ['Cancelled', 'Cancelled'],
  refunded: ['Refunded', 'Returned'],
  reversed: ['Refunded', 'Returned'],
}

export function homeStatus({ status, description }: Row): string {
  const [deposit, withdrawal] = HOME_LABELS[status.toLowerCase()] ?? [status, status]
  return (/withdraw/i.test(description) ? withdrawal : deposit) || 'Unknown'
}

const COMPLETE = { label: 'Complete', tone: 'positive' } as const
const PENDING = { label: 'Pending', tone: 'warning' } as const
const FAILED = { label: 'Failed', tone: 'negative' } as const
const CANCELLED = { label: 'Cancelled', tone: 'neutral' } as const
const REFUNDED = { label: 'Refunded', tone: 'neutral' } as const

const ACTIVITY_BADGES: Record<string, BadgeProps> = {
  complete: COMPLETE,
  completed: COMPLETE,
  settled: COMPLETE,
  success: COMPLETE,
  pending: PENDING,
  processing: PENDING,
  requested: PENDING,
  redirect: { label: 'Unfinished', tone: 'warning' },
  failed: FAILED,
  declined: FAILED,
  error: FAILED,
  cancelled: CANCELLED,
  canceled: CANCELLED,
  voided: CANCELLED,
  refunded: REFUNDED,
  reversed: REFUNDED,
}

/** Returns the badge for the activity page. It is the same for deposits and withdrawals. */
export function activityStatus(status: string): BadgeProps {
  return ACTIVITY_BADGES[status.toLowerCase()] ?? { label: status || 'Unknown', tone: 'neutral' }
}
