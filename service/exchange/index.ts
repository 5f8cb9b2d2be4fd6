export { openGame, outcomesOn, updateGame } from './core/markets/games'
export { americanOdds } from './core/markets/odds'
export { findOutcome } from './core/markets/outcomes'
export { formatMoney } from './core/money'
export { resultOf } from './core/results'
export { endChallengesBetween } from './core/trading/challenges'
export { payoutsOf } from './records/payouts'
export {
  ownerOfOrder,
  type PublicPurchase,
  publicPurchasesOf,
  trackRecord,
} from './records/playerTrades'
export { quotesOf } from './records/quotes'
export { eventAdminRoutes } from './routes/eventAdmin'
export { marketsRoutes } from './routes/marketsRoutes'
export { BUY_FIELDS, placeBuy, placeOrder } from './routes/placement'
export { seedExchange } from './simulation/seeds/seedExchange'
export { keepTrading } from './simulation/traders'
export type { MarketType, Outcome, Result } from './state'
