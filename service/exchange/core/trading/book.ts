import type { Order, Outcome, Pair, Side } from '../../state'
import { oppositeSide } from '../markets/outcomes'
import { isSpent } from './largestTrade'

// Buying an outcome is the same bet as selling its opposite. So the two outcomes of a pair share one order
// book with two queues: the orders that gain from the first outcome, and those that gain from the second.
// Two orders match when their bids add up to a dollar or more.

/** The contracts that can be traded at one price. `cents` is their total cost. */
export type Level = { price: number; cents: number }

export function sideOf({ kind, outcome }: Order): Side {
  return kind === 'buy' ? outcome.index : oppositeSide(outcome.index)
}

/**
 * Returns what the order bids for the outcome that it gains from, in cents a contract. A sale gains from
 * the opposite of the outcome that it sells.
 */
export function bidOf({ kind, price }: Order): number {
  return kind === 'buy' ? price : 100 - price
}

/** Adds an order to its queue, behind those that bid the same or more. */
export function addToBook(order: Order) {
  const queue = order.outcome.pair.workingOrders[sideOf(order)]
  const bid = bidOf(order)
  const behind = queue.findIndex(waiting => bidOf(waiting) < bid)
  queue.splice(behind < 0 ? queue.length : behind, 0, order)
}

export function removeFromBook(order: Order) {
  const queue = order.outcome.pair.workingOrders[sideOf(order)]
  const index = queue.indexOf(order)
  if (index >= 0) queue.splice(index, 1)
}

/** Returns what a buyer of the outcome can take, cheapest first. */
export function offersOf({ pair, index }: Outcome): Level[] {
  return levels(pair, oppositeSide(index), bid => 100 - bid)
}

/** Returns what buyers bid for the outcome, highest price first. */
export function bidsOf({ pair, index }: Outcome): Level[] {
  return levels(pair, index, bid => bid)
}

export function bestOffer({ pair, index }: Outcome): number | undefined {
  const best = pair.workingOrders[oppositeSide(index)][0]
  return best && 100 - bidOf(best)
}

export function bestBid({ pair, index }: Outcome): number | undefined {
  const best = pair.workingOrders[index][0]
  return best && bidOf(best)
}

/** Groups the orders of one side by price. */
function levels(pair: Pair, side: Side, priceAt: (bid: number) => number): Level[] {
  const found: Level[] = []
  for (const order of pair.workingOrders[side]) {
    const bid = bidOf(order)
    const price = priceAt(bid)
    const cents = worth(order, bid, price)
    const last = found.at(-1)
    if (last?.price === price) last.cents += cents
    else found.push({ price, cents })
  }
  return found
}

/** Returns what the order's contracts cost at `price`, which can be the price of either outcome. */
function worth({ kind, open }: Order, bid: number, price: number): number {
  return Math.round(kind === 'buy' ? (open * price) / bid : (open * price) / 100)
}

export function isUsedUp(order: Order): boolean {
  return isSpent(bidOf(order), order)
}
