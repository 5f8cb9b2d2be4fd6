import { serverMessage } from '../transport/errorHandlers'
import { omitEmpty } from '../transport/omitEmpty'
import { path } from '../transport/path'
import { service } from '../transport/service'
import type { ContestType, Id, JsonObject, OrderContextHash } from '../transport/wire'
import type { BoardContest } from './boardsV2'
import type { PortfolioEntry } from './portfolioV2'

const markets = service('MK_SVC_API')

/** Describes one kind of market, such as the spread. Markets on the board refer to it by `market_id`. */
export type MarketDefinition = {
  market_id: Id
  description?: string
  /** Show the description instead of the stat's label or the type. */
  description_override?: boolean
  /** "Winner", "Spread", "Total", "Stat" and others. */
  type?: string
  stat?: string
  stat_label?: string
  /** "main", "player_stat", "player_total", "team_stat", "team_total" or another value. */
  market_group?: string
  /** "contest", "team" or "athlete". */
  level?: string
  /** Listed first within its section. */
  primary_market?: boolean
  /** The athlete positions for which a player market is offered. */
  supported_positions?: string[]
  /** The side to which a spread's line applies. For the other side, the line has the opposite sign. */
  trade_side?: string
  /** "tournament" for futures. */
  event_type?: string
  side_options?: MarketSideOption[]
}

export type MarketSideOption = {
  side: string
  label?: string
  /** What kind of id `side_id` is for this side. */
  id_source?: string
  /** With the placeholders {team}, {athlete}, {var_1}, {stat} and {tournament}. */
  parseable_title?: string
}

/** A league in the older board listing. */
export type LeagueListing = { league_id?: Id; contests?: BoardContest[] }

/** An order as anyone with its link sees it. */
export type SharedOrder = {
  title?: string
  /** The price as a fraction of a dollar. */
  probability?: number
  /** "buy", or anything else for a sale. */
  buy_sell_ind?: string
  potential_winnings?: number
  /** Missing once the game is over, because the trade can't be copied any more. */
  order_context_hash?: OrderContextHash
  side?: string
  market_description?: string
  contest_title?: string
}

export function getAllMarkets(status?: string) {
  return markets
    .getAs<{ markets?: MarketDefinition[] }>('/v1/markets/all', omitEmpty({ status }))
    .catch(serverMessage('Unable to get markets'))
}

export function getAvailableMarkets(league_ids?: Id[]) {
  return markets
    .getAs<{ available_markets?: (LeagueListing | LeagueListing[])[] }>(
      '/v1/markets/available',
      omitEmpty({ league_ids: league_ids?.join(',') }),
    )
    .catch(serverMessage('Unable to get available markets'))
}

export function getSuggestedMarkets(market_ids: Id[], offset?: number) {
  return markets
    .post('/v1/markets/suggested', { market_ids, offset })
    .catch(serverMessage('Unable to get suggested markets'))
}

export function resolveMarket(market_resolve: JsonObject) {
  return markets
    .post('/v1/markets/market/resolve', { market_resolve })
    .catch(serverMessage('Unable to resolve market'))
}

export function placeOrder(order: JsonObject) {
  return markets.post('/v1/orders/order/place', order).catch(serverMessage('Unable to place order'))
}

export function sellOrder(order: JsonObject) {
  return markets.post('/v1/orders/order/sell', order).catch(serverMessage('Unable to place order'))
}

export function cancelOrder(order: JsonObject) {
  return markets
    .post('/v1/orders/order/cancel', order)
    .catch(serverMessage('Unable to cancel order'))
}

export function bulkCancelOrders(orders: JsonObject) {
  return markets
    .post('/v1/orders/bulk/cancel', orders)
    .catch(serverMessage('Unable to cancel orders'))
}

export function createMarketOrder(order: JsonObject) {
  return markets
    .post('/v1/orders/order/create', { order })
    .catch(serverMessage('Unable to create order'))
}

export function reverseOrder(order: JsonObject) {
  return markets
    .post('/v1/orders/order/reverse', { order })
    .catch(serverMessage('Unable to reverse order'))
}

export function modifyOrder(order_id: Id, attribute: string, value: unknown) {
  return markets
    .post('/v1/orders/order/modify', { order_id, attribute, value })
    .catch(serverMessage('Unable to modify order'))
}

export function gradeOrder(order: JsonObject) {
  return markets
    .post('/v1/orders/order/grade', { order })
    .catch(serverMessage('Unable to grade order'))
}

export function tipOrder(order_id: Id, tip_pct: number, tip_type: string) {
  return markets
    .post('/v1/orders/order/tip', { order_id, tip_pct, tip_type })
    .catch(serverMessage('Unable to tip order'))
}

export function getOrderById(order_id: Id, reverse?: boolean) {
  return markets
    .getAs<{ order?: SharedOrder }>(path`/v1/orders/order/${order_id}`, { reverse })
    .catch(serverMessage('Unable to get order'))
}

export function getBulkOrders(order_ids: Id[]) {
  return markets
    .post('/v1/orders/bulk/get', { order_ids })
    .catch(serverMessage('Unable to get orders'))
}

export function getOrdersByPlayerId(player_id: Id, event_type?: ContestType, event_id?: Id) {
  return markets
    .get(path`/v1/orders/player/${player_id}`, { event_type, event_id })
    .catch(serverMessage('Unable to get orders'))
}

export function getOrderBook(
  event_type: ContestType,
  event_id: Id,
  market_id: Id,
  var_1?: number,
  offset?: number,
  side_id?: Id,
) {
  return markets
    .get('/v1/orders/book', { event_id, event_type, market_id, offset, var_1, side_id })
    .catch(serverMessage('Unable to get order book'))
}

export function getBestAvailable(query?: JsonObject) {
  return markets
    .get('/v1/orders/available', query)
    .catch(serverMessage('Unable to get best available'))
}

export function getMyAction() {
  return markets.get('/v1/orders/action/me').catch(serverMessage('Unable to get action'))
}

export function getMyActionHistory(player_id: Id, range?: string) {
  return markets
    .get(path`/v1/orders/history/player/${player_id}`, { range })
    .catch(serverMessage('Unable to get action history'))
}

export function getCampaignAction(campaign_id: Id) {
  return markets
    .get(path`/v1/orders/campaign/action/${campaign_id}`)
    .catch(serverMessage('Unable to get campaign action'))
}

export function getUnreviewedOrders() {
  return markets
    .get('/v1/orders/results/me')
    .catch(serverMessage('Unable to get unreviewed orders'))
}

export function reviewOrders(order_ids: Id[]): Promise<void> {
  return markets
    .post('/v1/orders/results/review', { order_ids })
    .then(() => undefined)
    .catch(serverMessage('Unable to review orders'))
}

export function getH2HRequests(player_id: Id) {
  return markets
    .get(path`/v1/orders/h2h/requested/${player_id}`)
    .catch(serverMessage('Unable to get H2H requests'))
}

export function getH2HHistory(player_id: Id) {
  return markets
    .get(path`/v1/orders/h2h/history/${player_id}`)
    .catch(serverMessage('Unable to get H2H stats'))
}

export function acceptH2H(challenge: JsonObject) {
  return markets
    .post('/v1/orders/h2h/accept', challenge)
    .catch(serverMessage('Unable to process request'))
}

export function declineH2H(challenge: JsonObject) {
  return markets
    .post('/v1/orders/h2h/decline', challenge)
    .catch(serverMessage('Unable to process request'))
}

export function getMyPortfolio() {
  return markets
    .getAs<{ portfolio?: Record<string, PortfolioEntry> }>('/v1/portfolio/me')
    .catch(serverMessage('Unable to get portfolio'))
}

export function getTradesByContest(
  event_type: ContestType,
  event_id: Id,
  market_id?: Id,
  var_1?: number,
  offset?: number,
  side_type?: string,
  side_id?: Id,
) {
  return markets
    .get(path`/v1/trades/event/all/${event_type}/${event_id}`, {
      market_id,
      offset,
      side_type,
      side_id,
      var_1,
    })
    .catch(serverMessage('Unable to get trades'))
}

/** Returns an empty list without sending a request if no ids are given. */
export async function getLatestTrades(event_ids: Id[], event_type: ContestType) {
  if (event_ids.length === 0) return { message: 'No contest ids', trades: [] }
  return markets
    .postAs<{ message?: string; trades?: JsonObject[] }>('/v1/trades/event/latest/bulk/get', {
      event_ids,
      event_type,
    })
    .catch(serverMessage('Unable to get latest trades'))
}
