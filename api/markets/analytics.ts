/** Additional features for traders: rebates, analytics, saved filters and hedges. */
import { fallback, serverMessage } from '../transport/errorHandlers'
import { path } from '../transport/path'
import { service } from '../transport/service'
import type { ContestType, Id, JsonObject } from '../transport/wire'

const markets = service('MK_SVC_API')

/**
 * Message of the substitute answers that the three analytics reads pass to `fallback`.
 */
const UNAVAILABLE = 'Analytics unavailable'

type OverallAnalytics = { message?: string; overall_analytics?: JsonObject }
type DetailAnalytics = { message?: string; analytics?: JsonObject[] }

export function getMyRebates() {
  return markets.get('/v1/orders/rebates/me').catch(serverMessage('Unable to process request'))
}

/**
 * The rebate is itself the request body, whereas the filter calls below wrap theirs in a named
 * key.
 */
export function collectRebate(rebate: JsonObject) {
  return markets
    .post('/v1/orders/rebate/collect', rebate)
    .catch(serverMessage('Unable to collect rebate'))
}

export function getRebateById(rebate_id: Id) {
  return markets
    .get(path`/v1/orders/rebate/${rebate_id}`)
    .catch(serverMessage('Unable to get rebate'))
}

export function getMyCommissionRate() {
  return markets.get('/v1/orders/rates/me').catch(serverMessage('Unable to get commission rate'))
}

/**
 * The value given to `fallback` has the shape of an answer, with an empty `overall_analytics`, so
 * a caller can read the field without a separate case. Its `message` tells it apart from a player
 * who has no figures yet.
 */
export function getMyOverallAnalytics() {
  return markets
    .getAs<OverallAnalytics>('/v1/analytics/overall/me')
    .catch(fallback({ message: UNAVAILABLE, overall_analytics: {} }))
}

/**
 * Uses the same answer type as the overall figures. `side_type` and `side_id` narrow the market to
 * one side and belong together; both are undefined if the caller leaves them out.
 */
export function getMarketAnalytics(market_id: Id, side_type?: string, side_id?: Id) {
  return markets
    .getAs<OverallAnalytics>('/v1/analytics/market/me', { market_id, side_type, side_id })
    .catch(fallback({ message: UNAVAILABLE, overall_analytics: {} }))
}

/**
 * `to` comes before `from`. Both are strings, so swapped arguments still compile, and a single
 * argument sets the end of the period, not its start.
 */
export function getMyDetailAnalytics(to?: string, from?: string) {
  return markets
    .getAs<DetailAnalytics>('/v1/analytics/details/me', { to, from })
    .catch(fallback({ message: UNAVAILABLE, analytics: [] }))
}

export function getMyFilters() {
  return markets.get('/v1/filters/me').catch(serverMessage('Unable to get filters'))
}

export function createPlayerFilter(player_filter: JsonObject) {
  return markets
    .post('/v1/filters/player/create', { player_filter })
    .catch(serverMessage('Unable to create filter'))
}

/**
 * The path carries no id, so whatever identifies the filter has to be inside `player_filter`.
 */
export function updatePlayerFilter(player_filter: JsonObject) {
  return markets
    .post('/v1/filters/player/update', { player_filter })
    .catch(serverMessage('Unable to update filter'))
}

/**
 * The player is part of the path, while the event only narrows the list through the query. The
 * type comes before the id in the parameters; in the query the names decide, not the order.
 */
export function getHedgesByPlayerId(player_id: Id, event_type?: ContestType, event_id?: Id) {
  return markets
    .get(path`/v1/orders/hedges/player/${player_id}`, { event_id, event_type })
    .catch(serverMessage('Unable to get hedges'))
}

export function getHedgeById(hedge_id: Id) {
  return markets
    .get(path`/v1/orders/hedges/hedge/${hedge_id}`)
    .catch(serverMessage('Unable to get hedge'))
}

/**
 * Unlike the read above, this sends the id in the body, under a fixed path.
 */
export function processHedge(hedge_id: Id) {
  return markets
    .post('/v1/orders/hedges/hedge/process', { hedge_id })
    .catch(serverMessage('Unable to process hedge'))
}
