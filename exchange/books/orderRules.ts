import type { RestingOrder } from '@quorvex/api'

/** Positions of fewer contracts than this are rounding errors. */
export const MIN_POSITION = 0.0001

/** Whether anyone can take the order. A head-to-head challenge is open to one player only. */
export function isOnOrderBook({ order_type, h2h, h2h_id }: RestingOrder): boolean {
  return order_type !== 'h2h' && !h2h && !h2h_id
}
