/** The player's two books: orders write them, the portfolio shows them. */

export { isNarrated, narrateOutcome } from './announcing'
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
export { useOrderActivity } from './useOrderActivity'
export {
  isHeld,
  LEAST_POSITION,
  PORTFOLIO_KEY,
  type PortfolioBook,
  type PortfolioBooks,
  readBooks,
  readBooksAhead,
  useBookView,
  usePortfolioEntry,
  usePortfolioV2,
  useShownUnit,
} from './usePortfolio'
export { patchEntry } from './writeEntry'
