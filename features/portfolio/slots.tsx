import type { ActivityOrder } from '@quorvex/api'

/** What other features will put into the screens of the portfolio. Each draws nothing until it is built. */

/** Explains how positions and orders stand together. */
export function PortfolioTip() {
  return null
}

/** The tip that fits an order best: on expiry, on selling, or on who sees it. */
export function OrderTips() {
  return null
}

/** Notes what the player has been through, which decides on the tips. */
export function useRecordEvidence() {
  return recordNothing
}

function recordNothing(_evidence: string[]) {}

/** Lets the player send the order to others, and hide it from followers. */
export function OrderSharing(_order: { order: ActivityOrder }) {
  return null
}
