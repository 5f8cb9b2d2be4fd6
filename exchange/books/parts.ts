import type { RestingOrder } from '@quorvex/api'

/** What is left below this is a trace of rounding. */
export const LEAST_POSITION = 0.0001

/** A challenge waits for one player, not on the book. */
export function isOnBook({ order_type, h2h, h2h_id }: RestingOrder): boolean {
  return order_type !== 'h2h' && !h2h && !h2h_id
}
