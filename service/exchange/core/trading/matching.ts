import { purseOf, type World } from '@quorvex/service/world'
import { exchangeIn, type Order, type OrderEvent } from '../../state'
import { acquire, entryOf, release, waitingMoney } from '../holdings'
import { isHouse } from '../house'
import { other } from '../markets/outcomes'
import { noticeFill } from '../notices'
import { bidOf, enterBook, isUsedUp, leaveBook, sideOf } from './book'
import { deal, type Shares } from './deal'

/** The largest collar, in cents. The collar is how far past its price an order may fill. */
export const WIDEST_COLLAR = 5

/** How many trades of a pair are kept for its price chart. */
const TRADES_KEPT = 1_000

/** Matches a new order with the waiting ones, and puts what is left of it into the order book. */
export function work(world: World, order: Order) {
  const queue = order.outcome.pair.working[other(sideOf(order))]
  const reach = reachOf(order)
  let place = 0
  while (!isUsedUp(order)) {
    const waiting = queue[place]
    if (!waiting || bidOf(waiting) + WIDEST_COLLAR + reach < 100) break
    const price = waiting.owner === order.owner ? undefined : priceBetween(order, waiting)
    const shares = price && deal(price, order, waiting)
    if (price && shares) trade(world, order, waiting, price, shares)
    if (isUsedUp(waiting)) finish(world, waiting, 'filled')
    else place++
  }
  exchangeIn(world).changes.pairs.add(order.outcome.pair)
  if (isUsedUp(order)) finish(world, order, 'filled')
  else enterBook(order)
}

function reachOf(order: Order): number {
  return Math.min(99, bidOf(order) + order.collar)
}

/**
 * Returns what the new order pays for its side, or undefined if the two orders don't match.
 * This is the waiting order's price. If only their collars overlap, it is as close to that
 * price as the new order's collar allows.
 */
function priceBetween(order: Order, waiting: Order): number | undefined {
  const reach = reachOf(order)
  if (reach + reachOf(waiting) < 100) return undefined
  return Math.min(reach, 100 - bidOf(waiting))
}

/** `price` and `shares` are from the new order's point of view. */
function trade(world: World, order: Order, waiting: Order, price: number, shares: Shares) {
  const { own, others } = shares
  const parts = [
    { order, price, own, others },
    { order: waiting, price: 100 - price, own: others, others: own },
  ]
  // Buyers pay before sellers are paid, because the seller may get the buyer's money.
  for (const part of parts) if (part.order.kind === 'buy') fill(world, part.order, part)
  for (const part of parts) if (part.order.kind === 'sale') fill(world, part.order, part)

  // The player of the new order sees the result in the response, and needs no notification.
  noticeFill(world, waiting)

  const { pair } = order.outcome
  const isFirst = sideOf(order) === 0
  pair.trades.push({
    at: world.clock.now(),
    price: isFirst ? price : 100 - price,
    paid: isFirst ? [own, others] : [others, own],
  })
  if (pair.trades.length > TRADES_KEPT) pair.trades.shift()
  pair.volume += own + others
}

/**
 * `own` is what was paid for the outcome that the order gains from, `others`
 * what was paid for the opposite one.
 */
type Part = { price: number; own: number; others: number }

function fill(world: World, order: Order, { price, own, others }: Part) {
  const entry = entryOf(world, order.owner, order.market_type, order.outcome)
  const units = own + others
  if (order.kind === 'buy') {
    acquire(world, order, entry.holding, { cost: own, units })
    tell(world, order, { kind: 'filled', amount: own, price, units })
  } else {
    // A seller gains from the opposite outcome, so the sold contracts are on the `others` side.
    const held = release(world, order, entry, { proceeds: others, units })
    tell(world, order, { kind: 'sale_filled', amount: others, held, price: 100 - price, units })
  }
  exchangeIn(world).changes.entries.add(entry)
}

/** Removes an order from the order book and ends it. */
export function finish(
  world: World,
  order: Order,
  status: 'filled' | 'cancelled',
  cancel_type?: Order['cancel_type'],
) {
  leaveBook(order)
  exchangeIn(world).changes.pairs.add(order.outcome.pair)
  end(world, order, status, cancel_type)
}

/** Ends an order, and returns what a buy hasn't spent. */
export function end(
  world: World,
  order: Order,
  status: 'filled' | 'cancelled',
  cancel_type?: Order['cancel_type'],
) {
  order.callOff?.()
  order.status = status
  order.cancel_type = cancel_type
  if (isHouse(order.owner)) return
  if (order.kind === 'buy') {
    const { owner, purse, open, outcome } = order
    world.ledger.move(waitingMoney(owner), purseOf(owner, purse), open, `Unspent: ${outcome.title}`)
  }
  // A filled order may have a few cents left that can't buy anything. It doesn't wait to spend them.
  if (status === 'filled') order.open = 0
  exchangeIn(world).changes.entries.add(
    entryOf(world, order.owner, order.market_type, order.outcome),
  )
}

/** Adds an event to the order's history. Orders of the house have none, because nobody reads it. */
export function tell(world: World, order: Order, event: Omit<OrderEvent, 'id' | 'at'>) {
  if (isHouse(order.owner)) return
  order.events.push({ id: world.newId(), at: world.clock.now(), ...event })
}
