import type { OrderPlacementResult } from '@quorvex/api'
import { useSlip } from '@quorvex/exchange/slip'
import { KeptBack, UnheardAnswer, useLateEnd } from '@quorvex/frame/writes'
import type { UseMutationResult } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { SentOrder } from '../flow/OrderFlow'

/** Sends an order, and keeps what there is to tell of it until the player has seen it. */
export function useSubmission<Order>(
  write: UseMutationResult<OrderPlacementResult, Error, Order, unknown> & {
    isUnanswered: boolean
  },
) {
  const [sent, setSent] = useState<SentOrder>()
  const [attempt, setAttempt] = useState(1)
  const noteOrder = useSlip(slip => slip.noteOrder)
  const { data, error } = useLateEnd(write)
  const [orderId] = data?.order_context?.order_ids ?? []
  /** The ticket as it was. */
  const goBack = () => {
    write.reset()
    setSent(undefined)
    noteOrder(undefined)
    setAttempt(attempt + 1)
  }
  const sentFrom = useRef<number>(undefined)
  // An order that has left is told of aside once its ticket has gone, as when a tablet is turned. Left in the
  // slip, it would stand there ready to be sent again.
  useEffect(
    () => () => {
      const { ticket, order, clear } = useSlip.getState()
      if (order === 'sent' && ticket === sentFrom.current) clear()
    },
    [],
  )

  const isRefused = error !== null && !(error instanceof UnheardAnswer)
  useEffect(() => {
    if (isRefused) noteOrder('refused')
  }, [isRefused, noteOrder])

  // Another price that is picked then is another try.
  const selections = useSlip(slip => slip.selections)
  const shown = useRef(selections)
  const goOn = useEffectEvent(() => isRefused && goBack())
  useEffect(() => {
    if (shown.current !== selections) goOn()
    shown.current = selections
  }, [selections])
  return {
    sent,
    /** Tells one attempt's swipe from the next one's: a swipe confirms once. */
    attempt,
    submit: (order: Order, told: SentOrder) => {
      setSent(told)
      sentFrom.current = useSlip.getState().ticket
      noteOrder('sent')
      write.mutate(order, { onError: failure => failure instanceof KeptBack && goBack() })
    },
    progress: {
      orderId,
      isSubmitting: write.isPending || write.isIdle,
      isUnanswered: write.isUnanswered,
      error: error ?? undefined,
      onRetry: goBack,
    },
  }
}
