/*
 * Offers what the player can still do with an order: cancel it, withdraw a challenge, or sell the
 * position. The order state decides which buttons appear, and the component renders nothing if
 * none of them applies. Selling hands the entry to the sale ticket, together with the descriptions
 * of the market and the game.
 */
import type { ActivityOrder, OrderActivity } from '@quorvex/api'
import { openSell } from '@quorvex/exchange/orders'
import { useWatchPrices } from '@quorvex/frame/realtime'
import { Button, Text, VStack } from '@quorvex/ui'
import { CancelButton } from './CancelButton'
import type { OrderState } from './orderState'

type OrderActionsProps = Pick<OrderActivity, 'entry' | 'contest'> & {
  order: ActivityOrder
  state: OrderState
}

/**
 * Keyed by the sale value of the order state. A position that can be sold as a whole needs no
 * explanation.
 */
const NOTES = {
  all: undefined,
  part: 'You can sell the part of this position that isn’t in a head-to-head. The challenge settles with the game.',
  locked:
    'A head-to-head is settled between the two players, so this position cannot be sold back — it runs until the game does.',
}

export function OrderActions({ order, entry, contest, state }: OrderActionsProps) {
  // Keep the price live, because the sale ticket starts with the current bid.
  useWatchPrices([entry?.order_context_hash])
  const { isOpen, isPendingChallenge, sale } = state
  // An open order has no sale value, so it gets only the cancel button. With "part" the note and
  // the sell button appear, and with "locked" only the note, which explains why there is no
  // button. The price hook above must stay before this return, since hooks have to run on every
  // render.
  if (!isOpen && !isPendingChallenge && !sale) return null
  return (
    <VStack>
      {(isOpen || isPendingChallenge) && (
        <CancelButton
          orderId={order.order_id}
          marketType={entry?.market_type ?? order.market_type}
          kind={isPendingChallenge ? 'withdrawal' : 'order'}
          title={isPendingChallenge ? 'Withdraw challenge' : 'Cancel order'}
          variant="destructive"
          fullWidth
        />
      )}
      {sale && NOTES[sale] && (
        <Text variant="caption" color="textSecondary">
          {NOTES[sale]}
        </Text>
      )}
      {entry && sale && sale !== 'locked' && (
        <Button
          title="Sell position"
          variant="secondary"
          fullWidth
          onPress={() =>
            openSell(entry, {
              marketDescription: order.market_description,
              contestTitle: contest?.title,
              scheduledAt: contest?.scheduled_datetime,
            })
          }
        />
      )}
    </VStack>
  )
}
