import type { Id, MarketType } from '@quorvex/api'
import { useCancelOrder } from '@quorvex/exchange/orders'
import { useConfirm } from '@quorvex/frame'
import { useUnanswered } from '@quorvex/frame/writes'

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
  const underWay = useUnanswered<{ order_id: Id }>(['orderActivity'])
  return {
    isCancelling: (orderId: Id) => underWay.some(({ order_id }) => order_id === orderId),
    confirmCancel: async (order_id: Id, what: keyof typeof QUESTIONS) => {
      const isSure = await confirm({ ...QUESTIONS[what], destructive: true })
      if (isSure) mutate({ order_id, market_type })
    },
  }
}
