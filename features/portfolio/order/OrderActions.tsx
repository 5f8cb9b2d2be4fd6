import type { ActivityOrder, OrderActivity } from '@quorvex/api'
import { openSell } from '@quorvex/exchange/orders'
import { useWatchPrices } from '@quorvex/frame/realtime'
import { Button, Text, VStack } from '@quorvex/ui'
import type { Standing } from './standing'
import type { Cancelling } from './useCancelling'

type OrderActionsProps = Pick<OrderActivity, 'entry' | 'contest'> & {
  order: ActivityOrder
  standing: Standing
  cancelling: Cancelling
}

const NOTES = {
  all: undefined,
  part: 'You can sell the part of this position that isn’t in a head-to-head. The challenge settles with the game.',
  locked:
    'A head-to-head is settled between the two players, so this position cannot be sold back — it runs until the game does.',
}

export function OrderActions({ order, entry, contest, standing, cancelling }: OrderActionsProps) {
  // A sale starts from what is bid when it is opened.
  useWatchPrices([entry?.order_context_hash])
  const { isOpen, isPendingChallenge, sale } = standing
  if (!isOpen && !isPendingChallenge && !sale) return null
  return (
    <VStack>
      {(isOpen || isPendingChallenge) && (
        <Button
          title={isPendingChallenge ? 'Withdraw challenge' : 'Cancel order'}
          variant="destructive"
          fullWidth
          loading={cancelling.isCancelling(order.order_id)}
          onPress={() =>
            cancelling.confirmCancel(order.order_id, isPendingChallenge ? 'withdrawal' : 'order')
          }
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
