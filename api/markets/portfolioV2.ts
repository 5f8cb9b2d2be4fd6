import { serverMessage } from '../transport/failures'
import { service } from '../transport/service'
import type { ContestType, Id, MarketType, OrderContextHash } from '../transport/wire'

const markets = service('MK_SVC_API')

/** One outcome in one of the player's two books. */
export type PortfolioEntry = {
  order_context_hash: OrderContextHash
  title?: string
  side?: string
  event_id?: Id
  /** A game when absent. */
  event_type?: ContestType
  market_id?: Id
  /** The book that the entry belongs to. */
  market_type?: MarketType
  position?: number
  /** Price paid for the position, a fraction of a dollar. */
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
  /** From here on: settled entries only. */
  settled_at?: string
  /** What settlement paid out. */
  net_winnings?: number
  winnings?: number
  /** "win", "draw", or anything else for a loss. */
  result_ind?: string
}

export type RestingOrder = {
  order_id: Id
  price: number
  /** The unfilled part: dollars of a buy, contracts of a sale. */
  open_amt?: number
  /** The filled part of a buy, in dollars. */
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
  /** Set when the fill is a head-to-head. */
  challenger?: unknown
}

/** An order aimed at one opponent. Amount and price are the viewing player's own. */
export type H2HChallenge = {
  order_id: Id
  order_context_hash: OrderContextHash
  title?: string
  /** "pending", "accepted", "expired" or another word of the service. */
  status: string
  opponent?: { player_id?: Id; username?: string }
  amount?: number
  price?: number
  market_type?: MarketType
  expire_datetime?: string
  event_id?: Id
  event_type?: ContestType
  /** In portfolio entries only: the challenge lists tell it by which list they are. */
  direction?: 'received' | 'sent'
}

export type PortfolioParlay = {
  parlay_id: Id
  /** "approved" while the offer can be cancelled, "closed" once done. */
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

/** The player's stake in a parlay; the "maker" housed it. */
export type ParlayStake = { stake: number; side: string }

/** A book maps outcome keys to entries. */
export type PortfolioAnswer = {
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
    .getAs<PortfolioAnswer>('/v2/portfolio/me')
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
