import type { OrderPlacementResult } from '@quorvex/api'
import type { UseMutationResult } from '@tanstack/react-query'
import { useState } from 'react'
import type { SentOrder } from '../flow/OrderFlow'

/** Sends an order, and keeps what there is to tell of it until the player has seen it. */
export function useSubmission<Order>(
  write: UseMutationResult<OrderPlacementResult, Error, Order, unknown> & {
    isUnanswered: boolean
  },
) {
  const [sent, setSent] = useState<SentOrder>()
  const [attempt, setAttempt] = useState(1)
  const [orderId] = write.data?.order_context?.order_ids ?? []
  return {
    sent,
    /** Tells one attempt's swipe from the next one's: a swipe confirms once. */
    attempt,
    submit: (order: Order, told: SentOrder) => {
      setSent(told)
      write.mutate(order)
    },
    progress: {
      orderId,
      isSubmitting: write.isPending || write.isIdle,
      isUnanswered: write.isUnanswered,
      error: write.error ?? undefined,
      /** Back to the ticket as it was. */
      onRetry: () => {
        write.reset()
        setSent(undefined)
        setAttempt(attempt + 1)
      },
    },
  }
}
