import type { MarketType, OrderContextHash, PortfolioEntry } from '@quorvex/api'

/** The player's positions and open orders, by outcome key. */
export type PortfolioBook = Record<OrderContextHash, PortfolioEntry>

/** The player's portfolio: one book for real money, one for practice. */
export type PortfolioBooks = Record<MarketType, PortfolioBook>
