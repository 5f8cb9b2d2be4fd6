import { serverMessage } from '../transport/errorHandlers'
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
  /** Dollars on offer in all markets. */
  liquidity?: number
  /** Dollars traded so far. */
  volume?: number
  /** The tournament of a match. */
  parent?: { contest_id: Id; title?: string }
  /** In a game, the away team comes first and the home team second. */
  participants?: BoardParticipant[]
  athletes?: BoardAthlete[]
  markets?: BoardMarket[]
  /** The fields from here on only appear in the older listing (`getAvailableMarkets`). */
  contest_title?: string
  teams?: { side: string; name?: string }[]
}

export type BoardParticipant = {
  id: Id
  name?: string
  image?: string
  /** "team" for teams. */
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
  /** The lines of the two sides have opposite signs, such as -3.5 and 3.5. */
  is_spread_market?: boolean
  /** The athlete positions for which a player market is offered. */
  supported_positions?: string[]
  liquidity?: number
  volume?: number
  sides?: BoardSide[]
  /** The fields from here on only appear in the older listing (`getAvailableMarkets`). */
  active?: boolean
  market_description?: string
  variable_required?: boolean
  show_variable?: number
  variable_options?: number[]
  side_type?: string
  side_type_options?: { athletes?: BoardAthlete[] }
}

export type BoardSide = {
  /** "home", "away", "over", "under", "yes", "no" or another value. */
  side: string
  /** "team" or "athlete" if `side_id` is the id of one. */
  side_type?: string
  side_id?: Id
  best_price?: number
  liquidity?: number
  liquidities?: PriceLevel[]
}

/** The offers for one side at one line and price. */
export type PriceLevel = {
  /** The line as seen from this side; missing in a market without lines. */
  variable?: number
  price: number
  /** Dollars on offer. */
  available?: number
  /** The outcome's key. If it is empty or missing, the app builds the key itself. */
  order_context_hash?: OrderContextHash
  /** The fields from here on only appear in the older listing (`getAvailableMarkets`). */
  side_id?: Id
  title?: string
}

/** Selects the contests of a league, or a single one. */
export type BoardFilters = { league_id: Id } | { contest_id: Id; contest_type: string }

export type BoardOptions = { no_cache?: boolean; limit?: number; cursor?: string }

export type BoardResponse = {
  message?: string
  contests?: BoardContest[]
  /** Absent on the last page. */
  next_cursor?: string
}

/** One outcome's order book, best price first on both sides. */
export type OrderBookDepth = {
  /** Offers that a player can buy. */
  levels?: OrderBookLevel[]
  /** Bids that a player can sell to. */
  bids?: OrderBookLevel[]
}

/** `size` is in dollars. */
export type OrderBookLevel = { price: number; size: number }

/** The live prices of one outcome, as fractions of a dollar. */
export type PriceQuote = {
  order_context_hash: OrderContextHash
  /** What a contract costs now. */
  best_price?: number
  /** What a player gets for selling one now. */
  best_bid?: number
}

export type TradeHistory = {
  summary?: { trades?: number; volume?: number; change?: number; last?: number }
  /** Oldest first; amounts in dollars. */
  points?: { at: string; price: number; amt?: number }[]
}

/** The last trade before the game started, at the line `var_1`. */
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
  /** Tournaments with larger values are listed first. */
  hero?: number | boolean
}

export function getMarketBoard(filters: BoardFilters, options: BoardOptions = {}) {
  return markets
    .getAs<BoardResponse>('/v2/markets/available', {
      ...filters,
      no_cache: options.no_cache || undefined,
      limit: options.limit || undefined,
      cursor: options.cursor || undefined,
    })
    .catch(serverMessage('Unable to get market board'))
}

export function getPopularBoard(limit = 20) {
  return markets
    .getAs<BoardResponse>('/v2/markets/available', { scope: 'popular', limit })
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
