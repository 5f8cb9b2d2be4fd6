import {
  Cents,
  Flag,
  fields,
  Id,
  Numeric,
  Optional,
  Text,
  Time,
  validatorFor,
} from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { StaticDecode } from 'typebox'
import { findEntry } from '../core/holdings'
import { publish } from '../core/publish'
import { challenge } from '../core/trading/challenges'
import { type BuyRequest, buy, type SaleRequest, sell } from '../core/trading/orders'
import type { PermissionCheck } from '../core/trading/permissions'
import { buyForPractice } from '../core/trading/practice'
import { entryRecord } from '../records/portfolio'
import type { MarketType, Order } from '../state'

export const LOCATION = Optional(fields({ latitude: Numeric, longitude: Numeric }))

const TERMS = {
  order_context_hash: Text(),
  price: Numeric,
  amount: Cents,
  market_type: Optional(Text()),
  expire_time: Optional(Time),
  location: LOCATION,
}
export const SALE = fields(TERMS)

export const BUY_FIELDS = {
  ...TERMS,
  collar_pct: Optional(Numeric),
  promo: Optional(Flag),
  h2h_id: Optional(Id),
}
export const BUY = fields(BUY_FIELDS)

/** Places the buy order that the app sent: in the order book, as a challenge to one opponent, or for practice. */
export function placeBuy(
  world: World,
  player_id: string,
  sent: StaticDecode<typeof BUY>,
  check: PermissionCheck = () => {},
) {
  const { h2h_id: opponent, promo, collar_pct = 0 } = sent
  // Rounded down to whole cents. The small addition makes up for floating-point errors.
  const collar = Math.floor(collar_pct * 100 + 1e-6)
  const wanted: BuyRequest = { ...termsOf(sent), collar, promo: promo === true }
  return placementResult(world, player_id, wanted, () => {
    check(wanted.market_type)
    if (opponent) return challenge(world, player_id, wanted, opponent)
    const place = wanted.market_type === 'FREE' ? buyForPractice : buy
    return place(world, player_id, wanted)
  })
}

/** Places the sale that the app sent. */
export function placeSale(
  world: World,
  player_id: string,
  sent: StaticDecode<typeof SALE>,
  check: PermissionCheck = () => {},
) {
  const wanted = termsOf(sent)
  return placementResult(world, player_id, wanted, () => {
    check(wanted.market_type)
    return sell(world, player_id, wanted)
  })
}

const parseBuy = validatorFor(BUY)

/** Places a buy order written like a request of the app, with amounts in dollars. Tests use it. */
export function placeOrder(world: World, player_id: string, order: object) {
  return placeBuy(world, player_id, parseBuy(order))
}

function termsOf(sent: StaticDecode<typeof SALE>): SaleRequest {
  return {
    key: sent.order_context_hash,
    // Rounding to a thousandth of a cent removes floating-point errors: 0.07 * 100 isn't exactly 7. Don't
    // round to whole cents, because a price of 7.5¢ must be refused, not changed.
    price: Math.round(sent.price * 100_000) / 1_000,
    stake: sent.amount,
    market_type: parseMarketType(sent.market_type),
    expires_at: sent.expire_time,
  }
}

/** Parses a market type. Anything but "FREE" means real money. */
export function parseMarketType(name: string | undefined): MarketType {
  return name === 'FREE' ? 'FREE' : 'FOR_MONEY'
}

/**
 * Places an order and builds the response. A refused order is a successful response with `placement_status`
 * "failed", so that the app can tell a refusal from a failed request.
 */
function placementResult(
  world: World,
  player_id: string,
  { key, market_type }: SaleRequest,
  place: () => Order,
) {
  try {
    const { order_id } = publish(world, place)
    const entry = findEntry(world, player_id, market_type, key)
    return {
      placement_status: 'placed',
      order_context_hash: key,
      portfolio_entry: entry ? entryRecord(world, entry) : null,
      order_context: { order_ids: [order_id] },
    }
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return { placement_status: 'failed', error: error.message }
  }
}
