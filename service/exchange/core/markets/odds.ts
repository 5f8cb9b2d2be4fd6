/**
 * Converts a price to American odds: the profit on a stake of $100, or, if
 * negative, the stake that wins $100.
 */
export function americanOdds(price: number): number {
  return Math.round(price >= 0.5 ? (-100 * price) / (1 - price) : (100 * (1 - price)) / price)
}

/** Converts American odds to the price of a contract, as a fraction of a dollar. */
export function priceFromOdds(odds: number): number {
  return odds > 0 ? 100 / (100 + odds) : -odds / (100 - odds)
}
