import type { ActivityOrder } from '@quorvex/api'

/** What other features will put into the screens of the portfolio. Each draws nothing until it is built. */

/** Lets the player send the order to others, and hide it from followers. */
export function OrderSharing(_order: { order: ActivityOrder }) {
  return null
}
