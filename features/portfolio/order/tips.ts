import type { ActivityOrder } from '@quorvex/api'
import {
  EXPIRY_EXPLAINED,
  type GuidanceItem,
  WHO_SEES_YOUR_TRADES,
  YOU_CAN_SELL,
} from '@quorvex/features/guidance'
import { isOpenAmount, type OrderState } from './orderState'

/** Returns the tips for an order. The first two only appear if everything they say is true for this order. */
export function tipsFor(
  { order_type, cancel_type, called_amt }: ActivityOrder,
  { sale }: Pick<OrderState, 'sale'>,
): GuidanceItem[] {
  const isUntaken = cancel_type === 'expired' && !isOpenAmount(called_amt)
  return [
    ...(isUntaken && order_type !== 'h2h' ? [EXPIRY_EXPLAINED] : []),
    ...(sale === 'all' ? [YOU_CAN_SELL] : []),
    WHO_SEES_YOUR_TRADES,
  ]
}
