import { serverMessage } from '../transport/failures'
import { service } from '../transport/service'
import type { ContestType, Id, OrderContextHash } from '../transport/wire'

const markets = service('MK_SVC_API')

/** A game, match or tournament with everything that can be traded on it. */
export type BoardContest = {
  contest_id: Id
  contest_type: ContestType
  title?: string
  scheduled_datetime?: string
  league_id?: Id
  /** Dollars that can be taken across the markets. */
  liquidity?: number
  /** Dollars traded. */
  volume?: number
  /** A match's tournament. */
  parent?: { contest_id: Id; title?: string }
  /** In a game the away team stands first, the home team second. */
  participants?: BoardParticipant[]
  athletes?: BoardAthlete[]
  markets?: BoardMarket[]
  /** From here on: the older listing. */
  contest_title?: string
  teams?: { side: string; name?: string }[]
}

export type BoardParticipant = {
  id: Id
  name?: string
  image?: string
  /** "team" marks a team. */
  type?: string
}

export type BoardAthlete = {
  athlete_id: Id
  name?: string
  position?: string
  image?: string
  team_id?: Id
  jersey_number?: Id
}

export type BoardMarket = {
  market_id: Id
  /** "contest" for a market on the whole game, "team" or "athlete". */
  level?: string
  description?: string
  /** The two sides quote lines of opposite sign. */
  is_spread_market?: boolean
  /** The athlete positions that a player market is open to. */
  supported_positions?: string[]
  liquidity?: number
  volume?: number
  sides?: BoardSide[]
  /** From here on: the older listing. */
  active?: boolean
  market_description?: string
  variable_required?: boolean
  show_variable?: number
  variable_options?: number[]
  side_type?: string
  side_type_options?: { athletes?: BoardAthlete[] }
}

export type BoardSide = {
  /** "home", "away", "over", "under", "yes", "no" or another word of the service. */
  side: string
  /** "team" and "athlete" name a competitor. */
  side_type?: string
  side_id?: Id
  best_price?: number
  liquidity?: number
  liquidities?: PriceLevel[]
}

/** What one side offers at one line and price. */
export type PriceLevel = {
  /** The line in the side's own terms; absent in a market without lines. */
  variable?: number
  price: number
  /** Dollars that can be taken. */
  available?: number
  /** The outcome's key, which wins over one built here; may be empty. */
  order_context_hash?: OrderContextHash
  /** From here on: the older listing. */
  side_id?: Id
  title?: string
}

/** Which contests to list: those of a league, or one alone. */
export type BoardFilters = { league_id: Id } | { contest_id: Id; contest_type: string }

export type BoardOptions = { no_cache?: boolean; limit?: number; cursor?: string }

export type BoardAnswer = {
  message?: string
  contests?: BoardContest[]
  /** Absent on the last page. */
  next_cursor?: string
}

/** One outcome's order book, best price first on both sides. */
export type OrderBookDepth = {
  /** Offers that a buyer can take. */
  levels?: OrderBookLevel[]
  /** Buyers whom a sale can meet. */
  bids?: OrderBookLevel[]
}

/** The size is in dollars. */
export type OrderBookLevel = { price: number; size: number }

/** The live prices of one outcome, as fractions of a dollar. */
export type PriceQuote = {
  order_context_hash: OrderContextHash
  /** What a contract costs now. */
  best_price?: number
  /** What a holder gets for one now. */
  best_bid?: number
}

export type TradeHistory = {
  summary?: { trades?: number; volume?: number; change?: number; last?: number }
  /** Oldest first; amounts in dollars. */
  points?: { at: string; price: number; amt?: number }[]
}

/** The last trade before the start, at the line `var_1`. */
export type ClosingLine = { price: number; var_1?: number }

/** One line at which a market has traded. */
export type TradedLine = {
  market_id: Id
  side_id?: Id
  variable?: number
  volume?: number
  last_at?: string
  last_price?: number
}

export type Tournament = {
  contest_id: string
  title?: string
  status?: string
  scheduled_datetime?: string
  next_match_datetime?: string
  /** "future" marks a futures event. */
  tournament_type?: string
  futures_market_count?: number
  match_count?: number
  liquidity?: number
  /** Larger is shown first. */
  hero?: number | boolean
}

export function getMarketBoard(filters: BoardFilters, options: BoardOptions = {}) {
  return markets
    .getAs<BoardAnswer>('/v2/markets/available', {
      ...filters,
      no_cache: options.no_cache || undefined,
      limit: options.limit || undefined,
      cursor: options.cursor || undefined,
    })
    .catch(serverMessage('Unable to get market board'))
}

export function getPopularBoard(limit = 20) {
  return markets
    .getAs<BoardAnswer>('/v2/markets/available', { scope: 'popular', limit })
    .catch(serverMessage('Unable to get popular contests'))
}

export function getOrderbookDepth(order_context_hash: OrderContextHash) {
  return markets
    .getAs<OrderBookDepth>('/v2/markets/orderbook', { order_context_hash })
    .catch(serverMessage('Unable to get orderbook'))
}

export function getPricesForHashes(order_context_hashes: OrderContextHash[]) {
  return markets
    .postAs<{ prices?: PriceQuote[] }>('/v2/markets/prices', { order_context_hashes })
    .catch(serverMessage('Unable to get prices'))
}

export function getTradeHistory(
  order_context_hash: OrderContextHash,
  options?: { interval?: string; limit?: number },
) {
  return markets
    .getAs<TradeHistory>('/v2/trades/history', { order_context_hash, ...options })
    .catch(serverMessage('Unable to get trade history'))
}

export function getClosingLine(order_context_hash: OrderContextHash) {
  return markets
    .getAs<{ closing?: ClosingLine }>('/v2/trades/closing', { order_context_hash })
    .catch(serverMessage('Unable to get closing line'))
}

export function getTradedLines(event_type: string, event_id: Id, market_ids: Id[] = []) {
  return markets
    .getAs<{ lines?: TradedLine[] }>('/v2/trades/lines', {
      event_type,
      event_id,
      market_ids: market_ids.join(',') || undefined,
    })
    .catch(serverMessage('Unable to get traded lines'))
}

export function getTournamentsV2(league_ids: Id[]) {
  return markets
    .getAs<{ tournaments?: Tournament[] }>('/v2/markets/tournaments', {
      league_ids: league_ids.join(','),
    })
    .catch(serverMessage('Unable to get tournaments'))
}
