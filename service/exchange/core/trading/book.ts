import type { Order, Outcome, Pair, Side } from '../../state'
import { other } from '../markets/outcomes'
import { isSpent } from './deal'

/**
 * Buying an outcome and selling its opposite are the same wish, so a pair has one book: the orders
 * that gain from the one side, against those that gain from the other. They meet where their bids
 * reach a dollar together.
 */
export type Level = { price: number; cents: number }

export function sideOf({ kind, outcome }: Order): Side {
  return kind === 'buy' ? outcome.index : other(outcome.index)
}

/** The price that the order bids for the side it would gain from. */
export function bidOf({ kind, price }: Order): number {
  return kind === 'buy' ? price : 100 - price
}

/** Adds the order behind those of the same price. */
export function enterBook(order: Order) {
  const queue = order.outcome.pair.working[sideOf(order)]
  const bid = bidOf(order)
  const behind = queue.findIndex(waiting => bidOf(waiting) < bid)
  queue.splice(behind < 0 ? queue.length : behind, 0, order)
}

export function leaveBook(order: Order) {
  const queue = order.outcome.pair.working[sideOf(order)]
  const place = queue.indexOf(order)
  if (place >= 0) queue.splice(place, 1)
}

/** What a buyer of the outcome can take, the cheapest first. */
export function offersOf({ pair, index }: Outcome): Level[] {
  return levels(pair, other(index), bid => 100 - bid)
}

/** The buyers whom a sale can meet, the best first. */
export function bidsOf({ pair, index }: Outcome): Level[] {
  return levels(pair, index, bid => bid)
}

export function bestOffer({ pair, index }: Outcome): number | undefined {
  const best = pair.working[other(index)][0]
  return best && 100 - bidOf(best)
}

export function bestBid({ pair, index }: Outcome): number | undefined {
  const best = pair.working[index][0]
  return best && bidOf(best)
}

/** The orders of one side by price, with what they are worth at that price. */
function levels(pair: Pair, side: Side, priceAt: (bid: number) => number): Level[] {
  const found: Level[] = []
  for (const order of pair.working[side]) {
    const bid = bidOf(order)
    const price = priceAt(bid)
    const cents = worth(order, bid, price)
    const last = found.at(-1)
    if (last?.price === price) last.cents += cents
    else found.push({ price, cents })
  }
  return found
}

/** What the order's contracts cost at `price`, whichever side that is the price of. */
function worth({ kind, open }: Order, bid: number, price: number): number {
  return Math.round(kind === 'buy' ? (open * price) / bid : (open * price) / 100)
}

export function isUsedUp(order: Order): boolean {
  return isSpent(bidOf(order), order)
}
