import type { PortfolioEntry } from '@quorvex/api'
import { isHeld, type PortfolioBook } from '@quorvex/exchange/books'
import { isParlayHash } from '@quorvex/exchange/outcomes'
import { openOrdersOf } from './openOrders'

/** Returns the outcomes that the player holds or has open orders on, without parlays. */
export function tradedEntries(book: PortfolioBook): PortfolioEntry[] {
  return Object.values(book).filter(
    entry =>
      !isParlayHash(entry.order_context_hash) && (isHeld(entry) || openOrdersOf(entry).length > 0),
  )
}

export function parlaysIn(book: PortfolioBook): PortfolioEntry[] {
  return Object.values(book).filter(({ parlay }) => parlay)
}
