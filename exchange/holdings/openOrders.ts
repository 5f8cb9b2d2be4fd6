import type { Id, PortfolioEntry, RestingOrder } from '@quorvex/api'
import { isOnOrderBook } from '@quorvex/exchange/books'

/** An open order, with the portfolio entry that contains it. */
export type OpenOrderRow = {
  entry: PortfolioEntry
  order_id: Id
  kind: 'buy' | 'sell'
  price: number
  /** The unfilled part in dollars: the stake of a buy order, or what a sale brings if it fills. */
  amount: number
  order_type?: string
  /** Whether it is a head-to-head challenge, which only one player can accept. */
  isChallenge: boolean
}

/** Returns the orders to buy, then those to sell. */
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
    // For a sale, `open_amt` is in contracts.
    amount: kind === 'buy' ? open_amt : open_amt * price,
    order_type,
    isChallenge: !isOnOrderBook(order),
  }
}

/** Open amounts up to half a cent are rounding errors. */
const MIN_OPEN_AMOUNT = 0.005

/**
 * Returns the orders that "Cancel all" cancels. Challenges aren't among them: the player withdraws each on
 * its own page.
 */
export function cancellableOrderIds(entries: PortfolioEntry[]): string[] {
  const ids = entries
    .flatMap(openOrdersOf)
    .filter(({ amount, isChallenge }) => amount > MIN_OPEN_AMOUNT && !isChallenge)
    .map(({ order_id }) => String(order_id))
  return [...new Set(ids)]
}
