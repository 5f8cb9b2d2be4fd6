import type { PortfolioEntry, PriceQuote } from '@quorvex/api'
import { toCents } from '@quorvex/exchange/money'
import { usePriceStore } from '@quorvex/frame/realtime'
import { useShallow } from 'zustand/shallow'

/** What positions would bring now, and how far that is from what they cost. */
export type MarketValue = { value: number; delta: number }

/**
 * Follows the live prices of the outcomes; nothing while none of them has one. Only the figures that
 * show a value redraw with it, however many positions stand around them.
 */
export function useMarketValue(entries: PortfolioEntry[]): MarketValue | undefined {
  return usePriceStore(useShallow(({ prices }) => marketValue(entries, prices)))
}

/** Whether any of the outcomes has a live price: only that is told, not what it is. */
export function useIsPriced(entries: PortfolioEntry[]): boolean {
  return usePriceStore(({ prices }) => marketValue(entries, prices) !== undefined)
}

/** A position without a price counts neither in the value nor in its cost. */
export function marketValue(
  entries: PortfolioEntry[],
  prices: Map<string, PriceQuote>,
): MarketValue | undefined {
  let value: number | undefined
  let cost = 0
  for (const entry of entries) {
    const now = currentValue(entry, prices.get(entry.order_context_hash))
    if (now === undefined) continue
    value = (value ?? 0) + now
    cost += entry.invested ?? 0
  }
  return value === undefined ? undefined : { value: toCents(value), delta: toCents(value - cost) }
}

/** What a position would bring now, in dollars; nothing without contracts or a price. */
export function currentValue(
  { contracts }: Pick<PortfolioEntry, 'contracts'>,
  quote: PriceQuote | undefined,
): number | undefined {
  const held = Number(contracts) || 0
  const price = quote?.best_bid ?? quote?.best_price
  return held > 0 && price !== undefined ? held * price : undefined
}
