import { serverMessage } from '../transport/errorHandlers'
import { service } from '../transport/service'
import type { ContestType, Id, MarketType, OrderContextHash } from '../transport/wire'

const markets = service('MK_SVC_API')

/** The player's orders and position on one outcome, either in real money or in practice coins. */
export type PortfolioEntry = {
  order_context_hash: OrderContextHash
  title?: string
  side?: string
  event_id?: Id
  /** "team" (a game) if missing. */
  event_type?: ContestType
  market_id?: Id
  /** Real money or practice coins. */
  market_type?: MarketType
  position?: number
  /** The price paid for the position, as a fraction of a dollar. */
  position_price?: number
  contracts?: number
  invested?: number
  potential_winnings?: number
  cash_from_sales?: number
  resting_buy_orders?: RestingOrder[]
  resting_sell_orders?: RestingOrder[]
  closed_buy_orders?: { order_id?: Id }[]
  positions?: PositionFill[]
  h2h_challenges?: H2HChallenge[]
  parlay?: PortfolioParlay
  legs?: Record<string, PortfolioParlayLeg>
  parlay_positions?: ParlayStake[]
  /** The fields from here on only appear in settled entries. */
  settled_at?: string
  /** What the settlement paid out. */
  net_winnings?: number
  winnings?: number
  /** "win", "draw", or anything else for a loss. */
  result_ind?: string
}

export type RestingOrder = {
  order_id: Id
  price: number
  /** The unfilled part: in dollars for a buy order, in contracts for a sale. */
  open_amt?: number
  /** The filled part of a buy order, in dollars. */
  called_amt?: number
  /** "limit", "market" or "h2h". */
  order_type?: string
  h2h?: boolean
  h2h_id?: Id
}

export type PositionFill = {
  position_id: Id
  order_id?: Id
  /** The fill's stake in dollars. */
  position: number
  price: number
  /** Set if the fill came from a head-to-head. */
  challenger?: unknown
}

/** An order that is offered to a single opponent. `amount` and `price` are those of the signed-in player. */
export type H2HChallenge = {
  order_id: Id
  order_context_hash: OrderContextHash
  title?: string
  /** "pending", "accepted", "expired" or another value. */
  status: string
  opponent?: { player_id?: Id; username?: string }
  amount?: number
  price?: number
  market_type?: MarketType
  expire_datetime?: string
  event_id?: Id
  event_type?: ContestType
  /** Only in portfolio entries. Elsewhere, received and sent challenges come in separate lists. */
  direction?: 'received' | 'sent'
}

export type PortfolioParlay = {
  parlay_id: Id
  /** "approved" while the offer can be cancelled, "closed" once settled. */
  status?: string
  /** Number of legs. */
  legs?: number
  offer_side?: 'maker' | 'taker'
  offer_amt?: number
  potential_winnings?: number
  market_type?: MarketType
}

export type PortfolioParlayLeg = {
  order_context_hash: OrderContextHash
  title?: string
  /** "win", "lose", or anything else for a push; absent while the leg runs. */
  result_ind?: string
}

/** The player's stake in a parlay. `side` is "maker" if the player is the house. */
export type ParlayStake = { stake: number; side: string }

/** Portfolio entries, keyed by outcome: in real money, and in practice coins (`portfolio_free`). */
export type PortfolioResponse = {
  portfolio?: Record<string, PortfolioEntry>
  portfolio_free?: Record<string, PortfolioEntry>
}

export type HistoryQuery = {
  market_type: MarketType
  from: string
  to: string
  cursor?: string
  limit?: number
}

export type HistoryPage = {
  entries?: PortfolioEntry[]
  pagination?: { has_more?: boolean; next_cursor?: string | null }
}

export function getPortfolioV2() {
  return markets
    .getAs<PortfolioResponse>('/v2/portfolio/me')
    .catch(serverMessage('Unable to get portfolio'))
}

export function getPortfolioEntry(order_context_hash: OrderContextHash) {
  return markets
    .get('/v2/portfolio/entry', { order_context_hash })
    .catch(serverMessage('Unable to get portfolio entry'))
}

export function getPortfolioHistoryV2(query: HistoryQuery) {
  return markets
    .getAs<HistoryPage>('/v2/portfolio/history', query)
    .catch(serverMessage('Unable to get history'))
}

export function getPortfolioHistoryAnalyticsV2(query?: Partial<HistoryQuery>) {
  return markets
    .get('/v2/portfolio/history/analytics', query)
    .catch(serverMessage('Unable to get history analytics'))
}
