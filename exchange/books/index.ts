/** The player's two books: orders write them, the portfolio shows them. */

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
