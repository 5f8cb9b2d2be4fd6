/*
 * Builds the links to the detail pages of orders and parlays, with the id passed as a string.
 */
import type { Id } from '@quorvex/api'
import type { SettledRow } from '@quorvex/exchange/holdings'
import type { Href } from 'expo-router'

export function orderPage(orderId: Id): Href {
  return { pathname: '/portfolio/order/[id]', params: { id: String(orderId) } }
}

export function parlayPage(parlayId: Id): Href {
  return { pathname: '/portfolio/parlay/[id]', params: { id: String(parlayId) } }
}

/** Returns the page with the history of a settled position or parlay. */
export function settledPage({ entry: { parlay }, orderId }: SettledRow): Href | undefined {
  // The parlay comes first, so a row with both a parlay and an order id opens the parlay.
  if (parlay) return parlayPage(parlay.parlay_id)
  return orderId === undefined ? undefined : orderPage(orderId)
}
