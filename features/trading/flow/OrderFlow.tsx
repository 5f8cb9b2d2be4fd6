import type { Id } from '@quorvex/api'
import { narrateOutcome } from '@quorvex/exchange/books'
import { type OrderOutcome, useOrderOutcome } from '@quorvex/exchange/orders'
import { errorMessage } from '@quorvex/frame/queries'
import { UnheardAnswer } from '@quorvex/frame/writes'
import { useEffect } from 'react'
import { OrderFlowOverlay } from './OrderFlowOverlay'
import type { SentOrder } from './sentOrder'

/** How the service has answered it. */
export type OrderAnswer = { at: number; orderId?: Id; error?: Error }

type OrderFlowProps = {
  sent: SentOrder
  answer?: OrderAnswer
  onRetry: () => void
  onSeen: () => void
  onClose: () => void
}

const NOT_FOLLOWED: OrderOutcome = { kind: 'unknown', filledAmount: 0, restingAmount: 0 }

/** Follows an order that was just sent, and tells the player what becomes of it. */
export function OrderFlow({ sent, answer, onRetry, onSeen, onClose }: OrderFlowProps) {
  const { hash } = sent
  const { orderId, error } = answer ?? {}
  // Toasts would say the same. Of a challenge this tells no more than that it was sent.
  const isTold = sent.mode !== 'challenge' || answer === undefined
  useEffect(() => (isTold ? narrateOutcome(hash) : undefined), [hash, isTold])
  const followed = useOrderOutcome(orderId, sent.mode === 'sell' ? 'sell' : 'buy', answer?.at)
  // Without an id there is nothing to follow: it was placed, and that is all there is to tell.
  const outcome = answer && orderId === undefined ? NOT_FOLLOWED : followed
  return (
    <OrderFlowOverlay
      sent={sent}
      isSubmitting={answer === undefined}
      onSeen={onSeen}
      onClose={onClose}
      orderId={orderId}
      outcome={outcome}
      error={error && errorMessage(error, SILENT_FAILURES[sent.mode])}
      onRetry={error instanceof UnheardAnswer ? undefined : onRetry}
    />
  )
}

const BUY_FAILED = 'Something went wrong placing that order.'
const SILENT_FAILURES = {
  buy: BUY_FAILED,
  challenge: BUY_FAILED,
  sell: 'Something went wrong placing that sale.',
}
