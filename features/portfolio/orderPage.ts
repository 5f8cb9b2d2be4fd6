import type { Id } from '@quorvex/api'
import type { Href } from 'expo-router'

export function orderPage(orderId: Id): Href {
  return { pathname: '/portfolio/order/[id]', params: { id: String(orderId) } }
}
