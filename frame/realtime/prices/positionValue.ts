import type { PortfolioEntry, PriceQuote } from '@quorvex/api'

type Position = Pick<PortfolioEntry, 'contracts' | 'invested'>

/** What a position would bring now, in dollars; nothing without contracts or a price. */
export function currentValue(
  { contracts }: Position,
  quote: PriceQuote | undefined,
): number | undefined {
  const held = Number(contracts) || 0
  const price = quote?.best_bid ?? quote?.best_price
  return held > 0 && price !== undefined ? held * price : undefined
}

/** How far that is above or below what the position cost. */
export function valueDelta(position: Position, quote: PriceQuote | undefined): number | undefined {
  const value = currentValue(position, quote)
  return value === undefined ? undefined : value - (Number(position.invested) || 0)
}
