import { boundPrice } from '@quorvex/exchange/money'
import { priceToAmerican } from './american'

/**
 * American odds of parlays and contests. Even money is −100 here, as the service reads parlay legs;
 * where prices are only shown it is +100.
 */
export function parlayLegOdds(price: number): number {
  return price === 0.5 ? -100 : priceToAmerican(price)
}

/** The payout per dollar staked. */
function priceToDecimal(price: number): number {
  return 1 / boundPrice(price)
}

/** The payout per dollar when all of them must win. */
export function combinedDecimal(prices: number[]): number {
  return prices.reduce((product, price) => product * priceToDecimal(price), 1)
}

/** 0 stands for no odds: a dollar that only comes back. */
export function decimalToAmerican(decimal: number): number {
  if (decimal <= 1) return 0
  return decimal >= 2 ? Math.round((decimal - 1) * 100) : -Math.round(100 / (decimal - 1))
}
