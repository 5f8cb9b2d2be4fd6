import { clampPrice } from '@quorvex/exchange/money'
import { priceToAmerican } from './american'

/**
 * Converts a price to American odds for parlay legs and contest picks. The service expects −100 for an even
 * chance there, while the rest of the app shows +100.
 */
export function parlayLegOdds(price: number): number {
  return price === 0.5 ? -100 : priceToAmerican(price)
}

/** Returns the payout per dollar staked. */
function priceToDecimal(price: number): number {
  return 1 / clampPrice(price)
}

/** Returns the payout per dollar staked on a parlay, which pays only if all its outcomes win. */
export function combinedDecimal(prices: number[]): number {
  return prices.reduce((product, price) => product * priceToDecimal(price), 1)
}

/** Returns 0, which stands for no odds, if the payout isn't higher than the stake. */
export function decimalToAmerican(decimal: number): number {
  if (decimal <= 1) return 0
  return decimal >= 2 ? Math.round((decimal - 1) * 100) : -Math.round(100 / (decimal - 1))
}
