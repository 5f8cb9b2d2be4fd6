/** The player's positions and open orders by contest and outcome, with totals and current values. */

export {
  challengesIn,
  type H2HChallengeRow,
  payoutOf,
  useH2HChallenges,
} from './challenges'
export { parlaysIn, tradedEntries } from './entries'
export { type GameHoldings, useGameHoldings } from './gameHoldings'
export { gameKey, gameTitleFrom, useEventsForPortfolio } from './gameInfo'
export { groupBy } from './groupBy'
export {
  filterGroups,
  focusedGroup,
  type PortfolioGroup,
  type PortfolioMarketGroup,
  usePortfolioGroups,
} from './groups'
export { cancellableOrderIds, type OpenOrderRow, openOrdersOf } from './openOrders'
export { RESULT_LABELS, type SettledResult, type SettledRow, toSettledRow } from './settledRow'
export { type HoldingTotals, totalsOf } from './totals'
export { currentValue, type MarketValue, useMarketValue, useQuote } from './value'
