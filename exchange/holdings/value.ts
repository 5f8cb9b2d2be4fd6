import type { OrderContextHash, PortfolioEntry, PriceQuote } from '@quorvex/api'
import { useOthersQuotes } from '@quorvex/exchange/board'
import { toCents } from '@quorvex/exchange/money'
import { usePriceStore } from '@quorvex/frame/realtime'
import { useShallow } from 'zustand/shallow'

/** What positions would bring now, and how far that is from what they cost. */
export type MarketValue = {
  value: number
  delta: number
  /** What those without a price have cost: they count in neither. */
  unpriced: number
}

type Quotes = ReadonlyMap<OrderContextHash, PriceQuote | undefined>

/**
 * Follows the live prices of the outcomes; nothing while none of them has one. Only the figures that
 * show a value redraw with it, however many positions stand around them.
 */
export function useMarketValue(entries: PortfolioEntry[]): MarketValue | undefined {
  // Orders alone are worth nothing yet: hundreds of order books would be read for them.
  const held = entries.filter(({ contracts = 0 }) => contracts > 0)
  const others = useOthersQuotes(held.map(({ order_context_hash }) => order_context_hash))
  return usePriceStore(useShallow(({ prices }) => marketValue(held, prices, others)))
}

/** The live price of one outcome, as the player can trade on it. */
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
  return { value: toCents(value), delta: toCents(value - cost), unpriced: toCents(unpriced) }
}

/** Where the live price may be the player's own, `others` says what it is without them. */
function quoteIn(hash: OrderContextHash, prices: Quotes, others: Quotes) {
  return (others.has(hash) ? others : prices).get(hash)
}

/** What a position would bring now, in dollars; nothing without contracts or a price. */
export function currentValue(
  { contracts = 0 }: Pick<PortfolioEntry, 'contracts'>,
  quote: PriceQuote | undefined,
): number | undefined {
  const price = quote?.best_bid ?? quote?.best_price
  return contracts > 0 && price !== undefined ? contracts * price : undefined
}
