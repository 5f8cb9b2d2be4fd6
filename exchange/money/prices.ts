import { downToCents, toCents, upToCents } from './cents'

/** What a contract may cost, in cents. It pays a dollar or nothing. */
export const LOWEST_CENTS = 1
export const HIGHEST_CENTS = 99

/** Whether an order may ask this price. */
export function isOrderPrice(cents: number): boolean {
  return cents >= LOWEST_CENTS && cents <= HIGHEST_CENTS
}

/** The nearest price that an order may ask, in cents. */
export function boundCents(cents: number): number {
  return Math.min(HIGHEST_CENTS, Math.max(LOWEST_CENTS, cents))
}

/** The same for a price as a fraction of a dollar. */
export function boundPrice(price: number): number {
  return Math.min(HIGHEST_CENTS / 100, Math.max(LOWEST_CENTS / 100, price))
}

/** Two opposite contracts pay a dollar together, so one price tells the other. */
export function oppositePrice(price: number): number {
  return toCents(1 - price)
}

/** Rounds up to a whole cent, because orders rest only on whole cents. */
export function buyPrice(price: number | string | undefined): number {
  const asked = Number(price) || 0
  return asked > 0 ? boundPrice(upToCents(asked)) : asked
}

/** Rounds down to a whole cent: a sale never asks more than was bid. */
export function sellPrice(price: number | string | undefined): number {
  const bid = Number(price) || 0
  return bid > 0 ? boundPrice(downToCents(bid)) : bid
}
