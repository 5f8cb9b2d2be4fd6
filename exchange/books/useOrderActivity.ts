import { getOrderActivity, type Id, type OrderActivity, type RestingOrder } from '@quorvex/api'
import { bringInAll } from '@quorvex/frame/freshness'
import { useAccountQuery } from '@quorvex/frame/player'
import { RECORD_QUERY_OPTIONS } from '@quorvex/frame/queries'
import type { QueryClient } from '@tanstack/react-query'

export const ORDERS_KEY = ['orderActivity'] as const

/** Queries an order and its history. */
export function useOrderActivity(orderId: string) {
  return useAccountQuery({
    queryKey: [...ORDERS_KEY, orderId],
    queryFn: () => getOrderActivity(orderId),
    enabled: orderId !== '',
    ...RECORD_QUERY_OPTIONS,
  })
}

/** Marks orders as cancelled on all cached order pages, so that none of them offers to cancel again. */
export function endOrders(queryClient: QueryClient, orderIds: Id[]) {
  const ended = new Set(orderIds.map(String))
  const isOver = ({ order_id }: { order_id: Id }) => ended.has(String(order_id))
  const others = (orders: RestingOrder[] = []) => orders.filter(order => !isOver(order))
  bringInAll<OrderActivity>(queryClient, ORDERS_KEY, ({ order, entry, ...story }) => ({
    ...story,
    order: order && isOver(order) ? { ...order, status: 'cancelled' } : order,
    entry: entry && {
      ...entry,
      resting_buy_orders: others(entry.resting_buy_orders),
      resting_sell_orders: others(entry.resting_sell_orders),
    },
  }))
}
