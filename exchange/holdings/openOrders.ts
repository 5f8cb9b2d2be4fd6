import type { Id, PortfolioEntry, RestingOrder } from '@quorvex/api'
import { isOnBook } from '@quorvex/exchange/books'

/** An order that waits on the book, with the outcome it is for. */
export type OpenOrderRow = {
  entry: PortfolioEntry
  order_id: Id
  kind: 'buy' | 'sell'
  price: number
  /** Dollars that wait in a buy, or that a sale brings if it fills. */
  amount: number
  order_type?: string
  /** Only one player can take it. */
  isChallenge: boolean
}

/** The outcome's buys, then its sales. */
export function openOrdersOf(entry: PortfolioEntry): OpenOrderRow[] {
  const { resting_buy_orders: buys = [], resting_sell_orders: sales = [] } = entry
  return [
    ...buys.map(order => rowOf(entry, order, 'buy')),
    ...sales.map(order => rowOf(entry, order, 'sell')),
  ]
}

function rowOf(entry: PortfolioEntry, order: RestingOrder, kind: 'buy' | 'sell'): OpenOrderRow {
  const { order_id, price, order_type, open_amt = 0 } = order
  return {
    entry,
    order_id,
    kind,
    price,
    // What is left of a sale is counted in contracts.
    amount: kind === 'buy' ? open_amt : open_amt * price,
    order_type,
    isChallenge: !isOnBook(order),
  }
}

/** A cent or less is what rounding left, and not worth a cancellation. */
const LEAST_OPEN = 0.005

/** What may be cancelled all at once. Taking a challenge back is no small matter: that is left to its own page. */
export function cancellableOrderIds(entries: PortfolioEntry[]): string[] {
  const ids = entries
    .flatMap(openOrdersOf)
    .filter(({ amount, isChallenge }) => amount > LEAST_OPEN && !isChallenge)
    .map(({ order_id }) => String(order_id))
  return [...new Set(ids)]
}
