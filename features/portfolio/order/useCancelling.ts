/*
 * Connects a confirmation dialog with the mutation that cancels one order; the key passed by the
 * caller picks only the wording, as the request has the same fields for a withdrawal, a sale or a
 * plain order.
 */
import type { Id, MarketType } from '@quorvex/api'
import { useCancelOrder, useIsCancelling } from '@quorvex/exchange/orders'
import { useConfirm } from '@quorvex/frame'

const QUESTIONS = {
  withdrawal: {
    title: 'Withdraw challenge',
    message:
      'Take this challenge back? Your stake is returned and they will no longer be able to accept it.',
    confirmLabel: 'Withdraw',
    cancelLabel: 'Keep it open',
  },
  sale: {
    title: 'Cancel sell order',
    message: 'Cancel this sell order? The contracts return to your position.',
    confirmLabel: 'Cancel order',
    cancelLabel: 'Keep order',
  },
  order: {
    title: 'Cancel order',
    message: 'Cancel this order? Any unfilled amount will be returned.',
    confirmLabel: 'Cancel order',
    cancelLabel: 'Keep order',
  },
}

export type Cancelling = ReturnType<typeof useCancelling>

/** Asks before it cancels, and tells which orders are being cancelled. */
export function useCancelling(market_type: MarketType | undefined) {
  const confirm = useConfirm()
  const { mutate } = useCancelOrder()
  const isCancelling = useIsCancelling()
  return {
    // The underlying check takes a list of ids, so the single id is wrapped.
    isCancelling: (orderId: Id) => isCancelling([orderId]),
    confirmCancel: async (order_id: Id, what: keyof typeof QUESTIONS) => {
      const isSure = await confirm({ ...QUESTIONS[what], destructive: true })
      // A declined confirmation sends nothing, so the order stays as it is.
      if (isSure) mutate({ order_id, market_type })
    },
  }
}
