import type { OrderContextHash, PortfolioEntry, PriceQuote } from '@quorvex/api'
import { useOthersQuotes } from '@quorvex/exchange/board'
import { LEAST_POSITION, partsOf } from '@quorvex/exchange/books'
import { toCents } from '@quorvex/exchange/money'
import { usePriceStore } from '@quorvex/frame/realtime'
import { useShallow } from 'zustand/shallow'

/** What positions would bring now, and how far that is from what they cost. */
export type MarketValue = { value: number; delta: number }

type Quotes = ReadonlyMap<OrderContextHash, PriceQuote | undefined>

/**
 * Follows the live prices of the outcomes; nothing while none of them has one. Only the figures that
 * show a value redraw with it, however many positions stand around them.
 */
export function useMarketValue(entries: PortfolioEntry[]): MarketValue | undefined {
  const others = useOthersQuotes(entries.map(keyOf))
  return usePriceStore(useShallow(({ prices }) => marketValue(entries, prices, others)))
}

/** Whether the outcomes' value can be told: only that is told, not what it is. */
export function useIsPriced(entries: PortfolioEntry[]): boolean {
  const others = useOthersQuotes(entries.map(keyOf))
  return usePriceStore(({ prices }) => marketValue(entries, prices, others) !== undefined)
}

/** The live price of one outcome, as the player can trade on it. */
export function useQuote(hash: OrderContextHash): PriceQuote | undefined {
  const others = useOthersQuotes([hash])
  return usePriceStore(({ prices }) => (others.has(hash) ? others : prices).get(hash))
}

/**
 * Neither a position without a price nor a head-to-head counts in the value or in its cost. Where the live
 * price may be the player's own, `others` says what it is without them: until that is known, so is no value.
 */
export function marketValue(
  entries: PortfolioEntry[],
  prices: Quotes,
  others: Quotes = new Map(),
): MarketValue | undefined {
  let value: number | undefined
  let cost = 0
  for (const entry of entries) {
    const hash = keyOf(entry)
    if (others.has(hash) && !others.get(hash)) return undefined
    const now = currentValue(entry, others.get(hash) ?? prices.get(hash))
    if (now === undefined) continue
    value = (value ?? 0) + now
    cost += partsOf(entry).onBook.stake
  }
  return value === undefined ? undefined : { value: toCents(value), delta: toCents(value - cost) }
}

/** What a position would bring now, in dollars; nothing without a price, or contracts that can be sold. */
export function currentValue(
  position: Pick<PortfolioEntry, 'contracts' | 'positions'>,
  quote: PriceQuote | undefined,
): number | undefined {
  const { contracts } = partsOf(position).onBook
  const price = quote?.best_bid ?? quote?.best_price
  return contracts > LEAST_POSITION && price !== undefined ? contracts * price : undefined
}

function keyOf({ order_context_hash }: PortfolioEntry): OrderContextHash {
  return order_context_hash
}
