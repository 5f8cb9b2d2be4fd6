/** The player's two books: orders write them, the portfolio shows them. */

export { isNarrated, narrateOutcome, wasTold } from './announcing'
export { usePortfolioRealtime } from './live/usePortfolioRealtime'
export { narrateOrders } from './narrateOrders'
export {
  netOwnBids,
  type OwnInContest,
  type OwnOrders,
  ownOrdersOn,
  useOwnOrders,
  useOwnOrdersIn,
} from './ownOrders'
export { isOnBook, LEAST_POSITION } from './parts'
export type { PortfolioBook, PortfolioBooks } from './portfolioBooks'
export { endOrders, useOrderActivity } from './useOrderActivity'
export {
  isHeld,
  PORTFOLIO_KEY,
  readBooks,
  readBooksAhead,
  useActiveUnit,
  useBookView,
  usePortfolioEntry,
  usePortfolioV2,
} from './usePortfolio'
export { patchEntries } from './writeEntries'
