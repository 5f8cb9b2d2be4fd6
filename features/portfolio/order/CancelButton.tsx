/*
 * Shows a button that cancels one order after the player has confirmed it. A press opens the
 * confirmation with the texts for the given kind, and only a positive answer sends the
 * cancellation. While that order is being cancelled, the button shows that it is loading.
 */
import type { Id, MarketType } from '@quorvex/api'
import { useCancelOrder, useIsCancelling } from '@quorvex/exchange/orders'
import { useConfirm } from '@quorvex/frame'
import { Button, type ButtonProps } from '@quorvex/ui'

/**
 * The keys are the values that the kind property accepts, so a new kind of cancellation only needs
 * an entry here.
 */
const CONFIRMATIONS = {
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

/**
 * The button sets loading and onPress itself, so callers can't pass them. All other button
 * properties are handed through.
 */
type CancelButtonProps = Omit<ButtonProps, 'loading' | 'onPress'> & {
  orderId: Id
  marketType: MarketType | undefined
  kind: keyof typeof CONFIRMATIONS
}

/**
 * Asks for confirmation before it cancels an order. It must only be mounted while the order can be cancelled:
 * the confirmation closes when the button unmounts.
 */
export function CancelButton({ orderId, marketType, kind, ...button }: CancelButtonProps) {
  const confirm = useConfirm()
  const { mutate } = useCancelOrder()
  const isCancelling = useIsCancelling()
  const cancelIfConfirmed = async () => {
    // Nothing has been sent at this point. Any falsy answer leaves the order as it is.
    const isSure = await confirm({ ...CONFIRMATIONS[kind], destructive: true })
    if (isSure) mutate({ order_id: orderId, market_type: marketType })
  }
  return (
    <Button
      {...button}
      loading={isCancelling([orderId])}
      onPress={() => void cancelIfConfirmed()}
    />
  )
}
