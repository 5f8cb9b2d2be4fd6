/*
 * Caches each order with its history under a shared key prefix, through which a cancellation also
 * reaches the cached pages of other orders, whose entry may still list the cancelled one.
 */
import { getOrderActivity, type Id, type OrderActivity, type RestingOrder } from '@quorvex/api'
import { patchQueries } from '@quorvex/frame/freshness'
import { useAccountQuery } from '@quorvex/frame/player'
import { RECORD_QUERY_OPTIONS } from '@quorvex/frame/queries'
import type { QueryClient } from '@tanstack/react-query'

export const ORDER_ACTIVITY_KEY = ['orderActivity'] as const

/** Queries an order and its history. */
export function useOrderActivity(orderId: string) {
  return useAccountQuery({
    queryKey: [...ORDER_ACTIVITY_KEY, orderId],
    queryFn: () => getOrderActivity(orderId),
    enabled: orderId !== '',
    ...RECORD_QUERY_OPTIONS,
  })
}

/** Marks orders as cancelled on all cached order pages, so that none of them offers to cancel again. */
export function markOrdersCancelled(queryClient: QueryClient, orderIds: Id[]) {
  // Ids are compared as strings, so that 7 and '7' count as the same order.
  const cancelledIds = new Set(orderIds.map(String))
  const isCancelled = ({ order_id }: { order_id: Id }) => cancelledIds.has(String(order_id))
  // A missing list becomes an empty one, so a patched entry has both lists even if it had neither
  // before.
  const withoutCancelled = (orders: RestingOrder[] = []) =>
    orders.filter(order => !isCancelled(order))
  patchQueries<OrderActivity>(
    queryClient,
    ORDER_ACTIVITY_KEY,
    ({ order, entry, ...otherFields }) => ({
      ...otherFields,
      order: order && isCancelled(order) ? { ...order, status: 'cancelled' } : order,
      entry: entry && {
        ...entry,
        resting_buy_orders: withoutCancelled(entry.resting_buy_orders),
        resting_sell_orders: withoutCancelled(entry.resting_sell_orders),
      },
    }),
  )
}
