import { getOrderActivity, type Id, type OrderActivity } from '@quorvex/api'
import { UnheardAnswer } from '@quorvex/frame/writes'

type End = 'working' | 'cancelled' | 'filled'

/** What became of an order that was to be cancelled. One that is gone may just as well have filled. */
export async function endOfOrder(orderId: Id): Promise<End> {
  return endIn(await getOrderActivity(orderId), String(orderId))
}

/** A sale's story is told with the purchase that it sells of. */
function endIn({ order, entry, activity = [] }: OrderActivity, orderId: string): End {
  if (String(order?.order_id) === orderId) {
    if (order?.status === 'cancelled') return 'cancelled'
    return order?.open_amt === 0 ? 'filled' : 'working'
  }
  const own = activity.filter(event => String(event.order_id) === orderId)
  if (!order && own.length === 0) throw new UnheardAnswer()
  if (own.some(({ kind }) => kind === 'sale_cancelled' || kind === 'sale_expired')) {
    return 'cancelled'
  }
  const working = entry?.resting_sell_orders ?? []
  return working.some(({ order_id }) => String(order_id) === orderId) ? 'working' : 'filled'
}

/** For an order whose cancellation nobody answered: nothing while it works still. */
export async function findCancelled(orderId: Id): Promise<true | undefined> {
  const end = await endOfOrder(orderId)
  if (end === 'filled') throw new Error('It filled before it could be cancelled.')
  return end === 'cancelled' || undefined
}
