import { downToCents, toCents, upToCents } from './cents'

/** The lowest and highest price of a contract, in cents. A contract pays a dollar or nothing. */
export const LOWEST_CENTS = 1
export const HIGHEST_CENTS = 99

/** Whether orders may have this price. */
export function isOrderPrice(cents: number): boolean {
  return cents >= LOWEST_CENTS && cents <= HIGHEST_CENTS
}

/** Limits a price in cents to the range that orders may have. */
export function boundCents(cents: number): number {
  return Math.min(HIGHEST_CENTS, Math.max(LOWEST_CENTS, cents))
}

/** Limits a price, as a fraction of a dollar, to the same range. */
export function boundPrice(price: number): number {
  return Math.min(HIGHEST_CENTS / 100, Math.max(LOWEST_CENTS / 100, price))
}

/** The prices of two opposite outcomes add up to a dollar, because exactly one of them pays it. */
export function oppositePrice(price: number): number {
  return toCents(1 - price)
}

/** Rounds up to a whole cent, because orders rest only on whole cents. */
export function buyPrice(price: number | string | undefined): number {
  const asked = Number(price) || 0
  return asked > 0 ? boundPrice(upToCents(asked)) : asked
}

/** Rounds down to a whole cent, so that a sale never asks for more than a buyer has bid. */
export function sellPrice(price: number | string | undefined): number {
  const bid = Number(price) || 0
  return bid > 0 ? boundPrice(downToCents(bid)) : bid
}
