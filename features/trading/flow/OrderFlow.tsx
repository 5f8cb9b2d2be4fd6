import type { Id } from '@quorvex/api'
import { narrateOutcome } from '@quorvex/exchange/books'
import { type OrderOutcome, useOrderOutcome } from '@quorvex/exchange/orders'
import { errorMessage } from '@quorvex/frame/queries'
import { UnknownResultError } from '@quorvex/frame/writes'
import { useEffect } from 'react'
import { OrderFlowOverlay } from './OrderFlowOverlay'
import type { SentOrder } from './sentOrder'

/** The service's response to the order. */
export type OrderAnswer = { at: number; orderId?: Id; error?: Error }

type OrderFlowProps = {
  sent: SentOrder
  answer?: OrderAnswer
  onRetry: () => void
  onSeen: () => void
  onClose: () => void
}

const UNKNOWN_OUTCOME: OrderOutcome = { kind: 'unknown', filledAmount: 0, restingAmount: 0 }

/** Shows the progress and the outcome of an order that was just sent. */
export function OrderFlow({ sent, answer, onRetry, onSeen, onClose }: OrderFlowProps) {
  const { hash } = sent
  const { orderId, error } = answer ?? {}
  // Suppress the toasts about this order, because the screen already shows its progress. For a challenge,
  // the screen only shows that it was sent. Toasts report what happens after that.
  const suppressesToasts = sent.mode !== 'challenge' || answer === undefined
  useEffect(() => (suppressesToasts ? narrateOutcome(hash) : undefined), [hash, suppressesToasts])
  const followed = useOrderOutcome(orderId, sent.mode === 'sell' ? 'sell' : 'buy', answer?.at)
  // An order without an id can't be followed. Only report that it was placed.
  const outcome = answer && orderId === undefined ? UNKNOWN_OUTCOME : followed
  return (
    <OrderFlowOverlay
      sent={sent}
      isSubmitting={answer === undefined}
      onSeen={onSeen}
      onClose={onClose}
      orderId={orderId}
      outcome={outcome}
      error={error && errorMessage(error, DEFAULT_ERRORS[sent.mode])}
      onRetry={error instanceof UnknownResultError ? undefined : onRetry}
    />
  )
}

const BUY_FAILED = 'Something went wrong placing that order.'
const DEFAULT_ERRORS = {
  buy: BUY_FAILED,
  challenge: BUY_FAILED,
  sell: 'Something went wrong placing that sale.',
}
