import type { OrderPlacementResult } from '@quorvex/api'
import { KeptBack, type Write } from '@quorvex/frame/writes'
import { useState } from 'react'
import type { SentOrder } from '../flow/OrderFlow'

/** Sends an order, and keeps what there is to tell of it until the player has seen it. */
export function useSubmission<Order>(write: Write<OrderPlacementResult, Order>) {
  const [sent, setSent] = useState<SentOrder>()
  const [attempt, setAttempt] = useState(1)
  const [orderId] = write.data?.order_context?.order_ids ?? []
  /** The ticket as it was. */
  const goBack = () => {
    write.reset()
    setSent(undefined)
    setAttempt(attempt + 1)
  }
  return {
    sent,
    /** Tells one attempt's swipe from the next one's: a swipe confirms once. */
    attempt,
    submit: (order: Order, told: SentOrder) => {
      setSent(told)
      write.mutate(order, { onError: failure => failure instanceof KeptBack && goBack() })
    },
    progress: {
      orderId,
      isSubmitting: write.isPending || write.isIdle,
      error: write.error ?? undefined,
      onRetry: goBack,
    },
  }
}
