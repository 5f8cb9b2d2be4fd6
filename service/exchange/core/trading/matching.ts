import { purseOf, type World } from '@quorvex/service/world'
import { exchangeIn, type Order, type OrderEvent } from '../../state'
import { acquire, entryOf, release, waitingMoney } from '../holdings'
import { isHouse } from '../house'
import { other } from '../markets/outcomes'
import { noticeFill } from '../notices'
import { bidOf, enterBook, isUsedUp, leaveBook, sideOf } from './book'
import { deal, type Shares } from './deal'

/** No order may fill further past its price, in cents. */
export const WIDEST_COLLAR = 5

/** What is remembered of a pair for its price chart. */
const TRADES_KEPT = 1_000

/** Lets a new order meet the waiting ones, and puts what is left of it into the book. */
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
 * What the newcomer pays for its side, if the two meet: the waiting order's price. Where only their
 * collars meet, it is as near to that price as the newcomer goes.
 */
function priceBetween(order: Order, waiting: Order): number | undefined {
  const reach = reachOf(order)
  if (reach + reachOf(waiting) < 100) return undefined
  return Math.min(reach, 100 - bidOf(waiting))
}

/** `price` and `shares` are told from the newcomer's side. */
function trade(world: World, order: Order, waiting: Order, price: number, shares: Shares) {
  const { own, others } = shares
  const parts = [
    { order, price, own, others },
    { order: waiting, price: 100 - price, own: others, others: own },
  ]
  // Who buys pays in before who sells is paid: it may be the same money.
  for (const part of parts) if (part.order.kind === 'buy') fill(world, part.order, part)
  for (const part of parts) if (part.order.kind === 'sale') fill(world, part.order, part)

  // The newcomer's player sees it happen.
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

/** `own` is what the side that the order gains from has cost, `others` what the opposite has. */
type Part = { price: number; own: number; others: number }

function fill(world: World, order: Order, { price, own, others }: Part) {
  const entry = entryOf(world, order.owner, order.market_type, order.outcome)
  const units = own + others
  if (order.kind === 'buy') {
    acquire(world, order, entry.holding, { cost: own, units })
    tell(world, order, { kind: 'filled', amount: own, price, units })
  } else {
    // A seller of an outcome gains from its opposite, so what is sold is the others' side.
    const held = release(world, order, entry, { proceeds: others, units })
    tell(world, order, { kind: 'sale_filled', amount: others, held, price: 100 - price, units })
  }
  exchangeIn(world).changes.entries.add(entry)
}

/** Takes an order out of the book. */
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

/** Ends an order. What it has not spent goes back to where it came from. */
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
  // A filled order may be left with cents that buy nothing: it is not waiting for them.
  if (status === 'filled') order.open = 0
  exchangeIn(world).changes.entries.add(
    entryOf(world, order.owner, order.market_type, order.outcome),
  )
}

/** House traders' orders have no story: nobody reads it. */
export function tell(world: World, order: Order, event: Omit<OrderEvent, 'id' | 'at'>) {
  if (isHouse(order.owner)) return
  order.events.push({ id: world.newId(), at: world.clock.now(), ...event })
}
