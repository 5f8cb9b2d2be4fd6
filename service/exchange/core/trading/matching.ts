import { purseOf, type World } from '@quorvex/service/world'
import { exchangeIn, type Order, type OrderEvent } from '../../state'
import { addContracts, entryOf, ordersAccount, removeContracts } from '../holdings'
import { isHouse } from '../house'
import { oppositeSide } from '../markets/outcomes'
import { notifyFill } from '../notifications'
import { addToBook, bidOf, isUsedUp, removeFromBook, sideOf } from './book'
import { largestTrade, type Shares } from './largestTrade'

/** The largest collar, in cents. The collar is how far past its price an order may fill. */
export const MAX_COLLAR = 5

/** How many trades of a pair are kept for its price chart. */
const MAX_STORED_TRADES = 1_000

/** Matches a new order with the waiting ones, and puts what is left of it into the order book. */
export function matchOrder(world: World, order: Order) {
  const queue = order.outcome.pair.workingOrders[oppositeSide(sideOf(order))]
  const reach = highestBid(order)
  let index = 0
  while (!isUsedUp(order)) {
    const waiting = queue[index]
    if (!waiting || bidOf(waiting) + MAX_COLLAR + reach < 100) break
    const price = waiting.owner === order.owner ? undefined : priceBetween(order, waiting)
    const shares = price && largestTrade(price, order, waiting)
    if (price && shares) trade(world, order, waiting, price, shares)
    if (isUsedUp(waiting)) endBookOrder(world, waiting, 'filled')
    else index++
  }
  exchangeIn(world).changes.pairs.add(order.outcome.pair)
  if (isUsedUp(order)) endBookOrder(world, order, 'filled')
  else addToBook(order)
}

function highestBid(order: Order): number {
  return Math.min(99, bidOf(order) + order.collar)
}

/**
 * Returns the price that the new order pays for its outcome, or undefined if the two orders don't match.
 * Normally this is the price that the waiting order asks for. If the orders match only because of their
 * collars, it is as close to that price as the new order's collar allows.
 */
function priceBetween(order: Order, waiting: Order): number | undefined {
  const reach = highestBid(order)
  if (reach + highestBid(waiting) < 100) return undefined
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
  notifyFill(world, waiting)

  const { pair } = order.outcome
  const isFirst = sideOf(order) === 0
  pair.trades.push({
    at: world.clock.now(),
    price: isFirst ? price : 100 - price,
    paid: isFirst ? [own, others] : [others, own],
  })
  if (pair.trades.length > MAX_STORED_TRADES) pair.trades.shift()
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
    addContracts(world, order, entry.holding, { cost: own, units })
    addEvent(world, order, { kind: 'filled', amount: own, price, units })
  } else {
    // A seller gains from the opposite outcome, so the sold contracts are on the `others` side.
    const held = removeContracts(world, order, entry, { proceeds: others, units })
    addEvent(world, order, { kind: 'sale_filled', amount: others, held, price: 100 - price, units })
  }
  exchangeIn(world).changes.entries.add(entry)
}

/** Removes an order from the order book and ends it. */
export function endBookOrder(
  world: World,
  order: Order,
  status: 'filled' | 'cancelled',
  cancel_type?: Order['cancel_type'],
) {
  removeFromBook(order)
  exchangeIn(world).changes.pairs.add(order.outcome.pair)
  endOrder(world, order, status, cancel_type)
}

/** Ends an order, and returns what a buy hasn't spent. */
export function endOrder(
  world: World,
  order: Order,
  status: 'filled' | 'cancelled',
  cancel_type?: Order['cancel_type'],
) {
  order.cancelExpiry?.()
  order.status = status
  order.cancel_type = cancel_type
  if (isHouse(order.owner)) return
  if (order.kind === 'buy') {
    const { owner, purse, open, outcome } = order
    world.ledger.move(
      ordersAccount(owner),
      purseOf(owner, purse),
      open,
      `Unspent: ${outcome.title}`,
    )
  }
  // A filled order may have a few cents left that can't buy anything. It doesn't wait to spend them.
  if (status === 'filled') order.open = 0
  exchangeIn(world).changes.entries.add(
    entryOf(world, order.owner, order.market_type, order.outcome),
  )
}

/** Adds an event to the order's history. Orders of the house have none, because nobody reads it. */
export function addEvent(world: World, order: Order, event: Omit<OrderEvent, 'id' | 'at'>) {
  if (isHouse(order.owner)) return
  order.events.push({ id: world.newId(), at: world.clock.now(), ...event })
}
