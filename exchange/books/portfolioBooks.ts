import type { MarketType, OrderContextHash, PortfolioEntry } from '@quorvex/api'

/** One book: the player's entries by outcome key. */
export type PortfolioBook = Record<OrderContextHash, PortfolioEntry>

/** Everything that the player has on the exchange, for real money and in practice. */
export type PortfolioBooks = Record<MarketType, PortfolioBook>
