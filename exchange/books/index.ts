/**
 * The player's portfolio. It consists of two books: positions and orders for real money, and those for
 * practice.
 */

export { usePortfolioRealtime } from './live/usePortfolioRealtime'
export { narrateOrders } from './narrateOrders'
export { isOnOrderBook, MIN_POSITION } from './orderRules'
export {
  type OwnOrders,
  type OwnOrdersByBook,
  ownOrdersOn,
  subtractOwnOrders,
  useOwnOrders,
  useOwnOrdersIn,
} from './ownOrders'
export type { PortfolioBook, PortfolioBooks } from './portfolioBooks'
export { hadToastSince, isNarrated, narrateOutcome } from './toasts'
export { markOrdersCancelled, useOrderActivity } from './useOrderActivity'
export {
  isHeld,
  PORTFOLIO_KEY,
  prefetchPortfolio,
  useActiveUnit,
  usePortfolioEntry,
  usePortfolioV2,
  usePortfolioView,
} from './usePortfolio'
export { patchEntries } from './writeEntries'
