import { serverMessage } from '../transport/errorHandlers'
import { encodedPath, path } from '../transport/path'
import { service } from '../transport/service'
import type {
  ContestType,
  DevicePosition,
  Id,
  MarketType,
  OrderContextHash,
} from '../transport/wire'
import type { H2HChallenge, PortfolioEntry } from './portfolioV2'

const markets = service('MK_SVC_API')

export type PlaceOrderRequest = {
  order_context_hash: OrderContextHash
  /** The price of one contract in dollars: whole cents from 0.01 to 0.99. */
  price: number
  /** Dollars to spend, or practice coins. */
  amount: number
  market_type: MarketType
  expire_time?: string
  /** How far past the price a market order may fill, as a fraction of a dollar. */
  collar_pct?: number
  /** Paid from promotional funds. */
  promo?: boolean
  /** The opponent in a head-to-head. Only this player can accept the offer. */
  h2h_id?: Id
  /** Only for real money. */
  location?: DevicePosition
}

export type SellOrderRequest = {
  order_context_hash: OrderContextHash
  /** The lowest price accepted. */
  price: number
  /** The part of the position's stake to sell, in dollars. */
  amount: number
  expire_time?: string
  market_type?: MarketType
  location?: DevicePosition
}

/** The service reports a refused order with status 200 and the `placement_status` "failed". */
export type OrderPlacementResult = {
  placement_status?: string
  error?: string
  message?: string
  order_context_hash?: OrderContextHash
  /** The outcome's portfolio entry after the order; null if nothing is left of it. */
  portfolio_entry?: PortfolioEntry | null
  order_context?: { order_ids?: Id[] }
}

export type CancelResponse = {
  order_context_hash?: OrderContextHash
  portfolio_entry?: PortfolioEntry | null
}

export type BulkCancelResponse = {
  cancelled?: Id[]
  skipped?: Id[]
  portfolio_entries?: Record<string, PortfolioEntry | null>
}

/** An order and its history. */
export type OrderActivity = {
  order?: ActivityOrder
  entry?: PortfolioEntry | null
  activity?: OrderActivityEvent[]
  contest?: ActivityContest | null
  requested_order_id?: Id
}

export type ActivityOrder = {
  order_id: Id
  /** "market", "limit" or "h2h". */
  order_type?: string
  h2h?: boolean
  h2h_id?: Id
  /** "cancelled" if the order ended without being filled completely. */
  status?: string
  /** "expired" if the order wasn't filled in time. */
  cancel_type?: string
  price?: number
  initial_amt?: number
  called_amt?: number
  open_amt?: number
  expire_datetime?: string
  title?: string
  market_description?: string
  market_type?: MarketType
  /** The entry price that a share card shows. */
  probability?: number
  positions?: { result_ind?: string; stake?: number; winnings?: number }[]
}

export type OrderActivityEvent = {
  id: Id
  /** "placed", "filled", "expired", "cancelled" or "settled". For a sale, with the prefix "sale_". */
  kind: string
  /** An older name for the same as `kind`. */
  type?: string
  /** On events of a sale, the id of the sale's order. */
  order_id?: Id
  /** Depending on the kind: dollars filled, proceeds of a sale, or the result of the settlement. */
  amount?: number
  price?: number
  contracts?: number
  title?: string
  detail?: string
  at?: string
  timing?: 'approximate'
}

export type ActivityContest = {
  contest_id: Id
  contest_type: ContestType
  title?: string
  status?: string
  scheduled_datetime?: string
  away?: ActivitySide
  home?: ActivitySide
}

export type ActivitySide = { name?: string; image?: string; abbr?: string; score?: number }

export type ChallengeResponse = { portfolio_entry?: PortfolioEntry | null }

export type ChallengeList = { h2h_challenges?: H2HChallenge[] }

/** The signed-in player's results against one opponent. */
export type H2HRecord = {
  wins?: number
  losses?: number
  draws?: number
  open?: number
  net?: number
}

export function placeOrderV2(order: PlaceOrderRequest) {
  return markets
    .postAs<OrderPlacementResult>('/v2/orders/order/place', order)
    .catch(serverMessage('Unable to place order'))
}

export function sellOrderV2(order: SellOrderRequest) {
  return markets
    .postAs<OrderPlacementResult>('/v2/orders/order/sell', order)
    .catch(serverMessage('Unable to sell order'))
}

export function cancelOrderV2(order: { order_id: Id }) {
  return markets
    .postAs<CancelResponse>('/v2/orders/order/cancel', order)
    .catch(serverMessage('Unable to cancel order'))
}

export function bulkCancelOrdersV2(order_ids: Id[]) {
  return markets
    .postAs<BulkCancelResponse>('/v2/orders/bulk/cancel', { order_ids })
    .catch(serverMessage('Unable to cancel those orders'))
}

export function getOrderActivity(order_id: Id) {
  return markets
    .getAs<OrderActivity>(encodedPath`/v2/orders/order/${order_id}/activity`)
    .catch(serverMessage('Unable to get order activity'))
}

export function acceptH2HV2(order_id: Id) {
  return markets
    .postAs<ChallengeResponse>('/v2/orders/h2h/accept', { order_id })
    .catch(serverMessage('Unable to accept challenge'))
}

export function declineH2HV2(order_id: Id) {
  return markets
    .postAs<ChallengeResponse>('/v2/orders/h2h/decline', { order_id })
    .catch(serverMessage('Unable to decline challenge'))
}

export function getH2HRequestedV2() {
  return markets
    .getAs<ChallengeList>('/v2/orders/h2h/requested')
    .catch(serverMessage('Unable to get challenges'))
}

export function getH2HSentV2() {
  return markets
    .getAs<ChallengeList>('/v2/orders/h2h/sent')
    .catch(serverMessage('Unable to get sent challenges'))
}

export function getH2HRecordV2(player_id: Id) {
  return markets
    .getAs<{ record: H2HRecord }>(path`/v2/orders/h2h/record/${player_id}`)
    .catch(serverMessage('Unable to get h2h record'))
}

/**
 * Returns the portfolio entries that the signed-in player traded against the given player. Settled entries
 * have a `result_ind`.
 */
export function getH2HHistoryV2(player_id: Id) {
  return markets
    .getAs<{ history?: Record<string, PortfolioEntry> }>(path`/v2/orders/h2h/history/${player_id}`)
    .catch(serverMessage('Unable to get h2h history'))
}
