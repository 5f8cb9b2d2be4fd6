import type { OrderContextHash, PortfolioEntry, RestingOrder } from '@quorvex/api'
import type { BookLevel } from '@quorvex/exchange/board'
import { toCents } from '@quorvex/exchange/money'
import { bookKey, oppositeContextHash } from '@quorvex/exchange/outcomes'
import { netOwnBids } from './sales'

/**
 * The offers that a buy can meet: nobody trades with themselves. The player's own offers are their
 * sales of the outcome, and their buys of its opposite.
 */
export function netOwnOffers(
  levels: BookLevel[],
  hash: OrderContextHash,
  ownEntries: PortfolioEntry[],
): BookLevel[] {
  const sales = ordersOn(hash, 'resting_sell_orders', ownEntries).map(sale => ({
    ...sale,
    open_amt: toCents(sale.open_amt * sale.price),
  }))
  const buys = ordersOn(oppositeContextHash(hash), 'resting_buy_orders', ownEntries).map(buy => ({
    ...buy,
    price: 1 - buy.price,
    open_amt: toCents((buy.open_amt * (1 - buy.price)) / buy.price),
  }))
  // They take from their levels as own bids do.
  return netOwnBids(levels, [...sales, ...buys])
}

function ordersOn(
  hash: OrderContextHash | undefined,
  kind: 'resting_buy_orders' | 'resting_sell_orders',
  entries: PortfolioEntry[],
): RestingOrder[] {
  const book = hash && bookKey(hash)
  return entries
    .filter(({ order_context_hash }) => bookKey(order_context_hash) === book)
    .flatMap(entry => entry[kind] ?? [])
}
