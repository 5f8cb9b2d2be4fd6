import { isOpen } from '@quorvex/service/sports'
import { purseOf, Refusal, type World } from '@quorvex/service/world'
import type { Outcome } from '../../state'
import { type BuyOrder, exchangeIn, type MarketType, type Order, type SaleOrder } from '../../state'
import { entryOf, entryOfReceiver, findEntry, ordersAccount, sellable } from '../holdings'
import { findOutcome, storePair } from '../markets/outcomes'
import { notifyAboutChallenge, notifyOrderEnd } from '../notifications'
import { publish } from '../publish'
import { isUsedUp } from './book'
import { checkFunds } from './funds'
import { addEvent, endBookOrder, endOrder, MAX_COLLAR, matchOrder } from './matching'

/** A request to buy. All amounts are in cents. */
export type BuyRequest = {
  key: string
  price: number
  stake: number
  market_type: MarketType
  collar?: number
  promo?: boolean
  expires_at?: number
}

export type SaleRequest = {
  key: string
  price: number
  /** The part of the position to sell, as its cost in cents. */
  stake: number
  market_type: MarketType
  expires_at?: number
}

/** Takes the stake, fills as much as possible, and leaves the rest in the order book. */
export function buy(world: World, owner: string, wanted: BuyRequest): BuyOrder {
  const order = newBuy(world, owner, wanted)
  takeStake(world, order)
  matchOrder(world, order)
  return order
}

/** Validates a buy order, without taking its stake yet. */
export function newBuy(world: World, owner: string, wanted: BuyRequest): BuyOrder {
  const { price, stake, market_type, promo, expires_at, collar = 0 } = wanted
  const outcome = requireTradable(world, wanted.key)
  checkTerms(world, outcome, wanted)
  const order: BuyOrder = {
    kind: 'buy',
    order_id: world.newId(),
    order_type: collar > 0 ? 'market' : 'limit',
    owner,
    market_type,
    outcome,
    price,
    collar: Math.min(collar, MAX_COLLAR),
    purse: market_type === 'FREE' ? 'practice' : promo ? 'promo' : 'cash',
    stake,
    open: stake,
    spent: 0,
    status: 'working',
    expires_at,
    events: [],
  }
  if (isUsedUp(order)) throw new Refusal(422, 'That is too little to buy anything at this price.')
  storePair(world, outcome.pair)
  return order
}

/** Sets the stake aside and adds the order to the player's portfolio. */
export function takeStake(world: World, order: BuyOrder) {
  const { owner, purse, stake, outcome } = order
  checkFunds(world, owner, purse, stake)
  world.ledger.move(purseOf(owner, purse), ordersAccount(owner), stake, `Order: ${outcome.title}`)
  storeOrder(world, order)
  addEvent(world, order, { kind: 'placed', amount: stake, price: order.price })
}

/** Offers contracts of the player for sale. */
export function sell(world: World, owner: string, wanted: SaleRequest): SaleOrder {
  const { price, market_type, expires_at } = wanted
  const outcome = requireTradable(world, wanted.key)
  checkTerms(world, outcome, wanted)
  if (market_type === 'FREE')
    throw new Refusal(422, 'What was bought for practice stays until the result.')
  const entry = findEntry(world, owner, market_type, outcome.key)
  const free = entry && sellable(entry)
  if (!free || free.units === 0) throw new Refusal(422, 'You have nothing to sell here.')
  if (wanted.stake > free.stake) throw new Refusal(422, 'You don’t hold that much.')

  const part = Math.round((free.units * wanted.stake) / free.stake)
  // Selling the whole stake sells every contract, including any that rounding would leave over.
  const isAll = wanted.stake === free.stake || part >= free.units
  const order: SaleOrder = {
    kind: 'sale',
    order_id: world.newId(),
    owner,
    market_type,
    outcome,
    price,
    collar: 0,
    units: isAll ? free.units : part,
    open: isAll ? free.units : part,
    cost: isAll ? free.stake : wanted.stake,
    status: 'working',
    expires_at,
    events: [],
  }
  if (isUsedUp(order)) throw new Refusal(422, 'That is too little to sell at this price.')
  storeOrder(world, order)
  addEvent(world, order, { kind: 'sale_placed', price, units: order.units })
  matchOrder(world, order)
  return order
}

/** How the notification for a challenged player begins when the challenge ends without an answer. */
const CHALLENGE_ENDINGS = {
  expired: 'challenged you, but time ran out',
  calledOff: 'challenged you, but the game was called off',
  cancelled: 'challenged you, but took it back',
}

export function cancel(
  world: World,
  order: Order,
  cancel_type: Order['cancel_type'] = 'cancelled',
) {
  const ending = cancel_type === 'expired' ? 'expired' : 'cancelled'
  if (ending === 'expired') {
    // If a contest starts or ends early, its orders expire before their planned time.
    const now = world.clock.now()
    order.expires_at = Math.min(order.expires_at ?? now, now)
    notifyOrderEnd(world, order, 'Expired')
  }
  if (cancel_type === 'closed') notifyOrderEnd(world, order, 'Market closed')
  addEvent(world, order, { kind: order.kind === 'sale' ? `sale_${ending}` : ending })
  if (order.kind === 'sale' || !order.opponent) {
    return endBookOrder(world, order, 'cancelled', cancel_type)
  }
  const isCalledOff = order.outcome.pair.contest.status === 'postponed'
  const challengeEnding = ending === 'expired' && isCalledOff ? 'calledOff' : ending
  if (cancel_type !== 'declined')
    notifyAboutChallenge(world, order, 'receiver', CHALLENGE_ENDINGS[challengeEnding])
  endOrder(world, order, 'cancelled', cancel_type)
  exchangeIn(world).changes.entries.add(entryOfReceiver(world, order, order.opponent))
}

/** Returns the player's own order if it can still be cancelled, and throws if not. */
export function workingOrder(world: World, owner: string, order_id: string): Order {
  const order = exchangeIn(world).orders.get(order_id)
  if (order?.owner !== owner) throw new Refusal(404, 'We couldn’t find that order.')
  if (order.status === 'filled') throw new Refusal(409, 'That order has already been filled.')
  if (order.status === 'cancelled') throw new Refusal(409, 'That order is no longer working.')
  return order
}

/** Stores a player's order and schedules its expiry. */
function storeOrder(world: World, order: Order) {
  const { expires_at, owner, market_type, outcome, order_id } = order
  exchangeIn(world).orders.set(order_id, order)
  const entry = entryOf(world, owner, market_type, outcome)
  entry.orders.push(order)
  // This also sends the entry of an order that hasn't filled, for the player's other devices.
  exchangeIn(world).changes.entries.add(entry)
  if (expires_at === undefined) return
  order.cancelExpiry = world.clock.schedule(expires_at, () =>
    publish(world, () => cancel(world, order, 'expired')),
  )
}

function requireTradable(world: World, key: string): Outcome {
  const outcome = findOutcome(world, key)
  if (!outcome) throw new Refusal(422, 'This market isn’t open.')
  if (!isOpen(outcome.pair.contest)) throw new Refusal(422, 'This market is closed.')
  return outcome
}

function checkTerms(
  world: World,
  { pair }: Outcome,
  { price, stake, expires_at }: BuyRequest | SaleRequest,
) {
  if (!Number.isInteger(price) || price < 1 || price > 99) {
    throw new Refusal(422, 'Prices go from 1¢ to 99¢, in whole cents.')
  }
  if (stake <= 0) throw new Refusal(422, 'An order needs an amount above zero.')
  if (expires_at === undefined) return
  // `planned_at` is set when a game starts early. A client that doesn't know this yet may still send an
  // order that expires at the planned start. Refuse it, because the game is already running.
  if (expires_at <= world.clock.now() || expires_at === pair.contest.planned_at) {
    throw new Refusal(422, 'That expiry has already passed.')
  }
}
