import type { OrderContextHash, PortfolioEntry, PriceQuote } from '@quorvex/api'
import { useOthersQuotes } from '@quorvex/exchange/board'
import { roundToCents } from '@quorvex/exchange/money'
import { usePriceStore } from '@quorvex/frame/realtime'
import { useShallow } from 'zustand/shallow'

/** What positions could be sold for now (`value`), and how much that differs from their cost (`delta`). */
export type MarketValue = {
  value: number
  delta: number
  /** The cost of positions without a current price. `value` and `delta` don't include them. */
  unpriced: number
}

type Quotes = ReadonlyMap<OrderContextHash, PriceQuote | undefined>

/**
 * Returns the value of positions at live prices, or undefined if none of them has a price. The caller
 * re-renders whenever the value changes, so call this only in the component that shows it.
 */
export function useMarketValue(entries: PortfolioEntry[]): MarketValue | undefined {
  // Open orders have no value yet. Without this filter, hundreds of order books could be fetched for them.
  const held = entries.filter(({ contracts = 0 }) => contracts > 0)
  const others = useOthersQuotes(held.map(({ order_context_hash }) => order_context_hash))
  return usePriceStore(useShallow(({ prices }) => marketValue(held, prices, others)))
}

/** Returns the live price of an outcome, without the player's own orders. */
export function useQuote(hash: OrderContextHash): PriceQuote | undefined {
  const others = useOthersQuotes([hash])
  return usePriceStore(({ prices }) => quoteIn(hash, prices, others))
}

export function marketValue(
  entries: PortfolioEntry[],
  prices: Quotes,
  others: Quotes = new Map(),
): MarketValue | undefined {
  let value: number | undefined
  let cost = 0
  let unpriced = 0
  for (const entry of entries) {
    const { invested = 0 } = entry
    const now = currentValue(entry, quoteIn(entry.order_context_hash, prices, others))
    if (now === undefined) {
      unpriced += invested
    } else {
      value = (value ?? 0) + now
      cost += invested
    }
  }
  if (value === undefined) return undefined
  return {
    value: roundToCents(value),
    delta: roundToCents(value - cost),
    unpriced: roundToCents(unpriced),
  }
}

/** Prefers the price from `others`, which exists if the live price may come from the player's own order. */
function quoteIn(hash: OrderContextHash, prices: Quotes, others: Quotes) {
  return (others.has(hash) ? others : prices).get(hash)
}

/** Returns what a position could be sold for now, in dollars. Undefined without contracts or a price. */
export function currentValue(
  { contracts = 0 }: Pick<PortfolioEntry, 'contracts'>,
  quote: PriceQuote | undefined,
): number | undefined {
  const price = quote?.best_bid ?? quote?.best_price
  return contracts > 0 && price !== undefined ? contracts * price : undefined
}
