import type { ItemOrder, PaymentTransaction } from '@quorvex/api'

export type TransferEnd =
  | { kind: 'done'; transaction: PaymentTransaction; order?: ItemOrder }
  | { kind: 'failed'; message: string; transaction?: PaymentTransaction; order?: ItemOrder }
  /** The service has received it, but hasn't reported the result yet. */
  | { kind: 'pending' }
  /** There was no response: the service may or may not have received it. */
  | { kind: 'unknown' }

export type TransferResult =
  | TransferEnd
  /** The player has to approve it on the provider's page. */
  | { kind: 'redirect'; transaction: PaymentTransaction; order?: ItemOrder; url: string }
  /** The app asked the player for confirmation, and the player declined. Nothing was sent. */
  | { kind: 'kept back' }

/** Whether the payment waits until the player approves it on the provider's page. */
export function isAtProvider({ status, redirect_url }: PaymentTransaction): boolean {
  return status === 'redirect' && Boolean(redirect_url)
}

const DONE = ['posted', 'settled', 'pending', 'complete', 'completed']

export function toTransferEnd(transaction: PaymentTransaction, order?: ItemOrder): TransferEnd {
  if (DONE.includes(String(transaction.status))) return { kind: 'done', transaction, order }
  return { kind: 'failed', transaction, order, message: explainFailure(transaction) }
}

function explainFailure(transaction: PaymentTransaction): string {
  const { status, error_description, status_message, error_code } = transaction
  if (status === 'cancelled') return CANCELLED
  const reason = error_description || status_message
  if (reason && !/^unknown/i.test(reason)) return `That transfer did not go through. ${reason}`
  if (error_code && String(error_code) !== '99') {
    return `That transfer did not go through (code ${error_code}). Nothing was charged.`
  }
  return 'That transfer did not go through. Nothing was charged.'
}

export const CANCELLED = 'That transfer was cancelled.'
