import type { ActivityOrder, OrderActivity } from '@quorvex/api'
import { EXPIRY_EXPLAINED, type GuidanceItem, YOU_CAN_SELL } from '@quorvex/features/guidance'
import { isOpenAmount, saleOf } from './standing'

/** The tips whose every sentence is true of the order on the page, whatever the player did before. */
export function tipsFor(
  order: ActivityOrder,
  entry: OrderActivity['entry'],
  contest: OrderActivity['contest'],
): GuidanceItem[] {
  const { order_type, cancel_type, called_amt } = order
  const isUntaken = cancel_type === 'expired' && !isOpenAmount(called_amt)
  return [
    ...(isUntaken && order_type !== 'h2h' ? [EXPIRY_EXPLAINED] : []),
    ...(saleOf(order, entry, contest) === 'all' ? [YOU_CAN_SELL] : []),
  ]
}
