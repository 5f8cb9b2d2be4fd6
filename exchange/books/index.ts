/**
 * The player's portfolio. It consists of two books: positions and orders for real money, and those for
 * practice.
 */

export { isNarrated, narrateOutcome, wasTold } from './announcing'
export { usePortfolioRealtime } from './live/usePortfolioRealtime'
export { narrateOrders } from './narrateOrders'
export {
  type OwnInContest,
  type OwnOrders,
  ownOrdersOn,
  useOwnOrders,
  useOwnOrdersIn,
  withoutOwn,
} from './ownOrders'
export { isOnBook, LEAST_POSITION } from './parts'
export type { PortfolioBook, PortfolioBooks } from './portfolioBooks'
export { endOrders, useOrderActivity } from './useOrderActivity'
export {
  isHeld,
  PORTFOLIO_KEY,
  readBooksAhead,
  useActiveUnit,
  useBookView,
  usePortfolioEntry,
  usePortfolioV2,
} from './usePortfolio'
export { patchEntries } from './writeEntries'
