import { roundDownToCents, roundToCents, roundUpToCents } from './cents'

/** The lowest and highest price of a contract, in cents. A contract pays a dollar or nothing. */
export const MIN_PRICE_CENTS = 1
export const MAX_PRICE_CENTS = 99

/** Whether orders may have this price. */
export function isOrderPrice(cents: number): boolean {
  return cents >= MIN_PRICE_CENTS && cents <= MAX_PRICE_CENTS
}

/** Limits a price in cents to the range that orders may have. */
export function clampCents(cents: number): number {
  return Math.min(MAX_PRICE_CENTS, Math.max(MIN_PRICE_CENTS, cents))
}

/** Limits a price, as a fraction of a dollar, to the same range. */
export function clampPrice(price: number): number {
  return Math.min(MAX_PRICE_CENTS / 100, Math.max(MIN_PRICE_CENTS / 100, price))
}

/** The prices of two opposite outcomes add up to a dollar, because exactly one of them pays it. */
export function oppositePrice(price: number): number {
  return roundToCents(1 - price)
}

/** Rounds up to a whole cent, because orders rest only on whole cents. */
export function buyPrice(price: number | string | undefined): number {
  const asked = Number(price) || 0
  return asked > 0 ? clampPrice(roundUpToCents(asked)) : asked
}

/** Rounds down to a whole cent, so that a sale never asks for more than a buyer has bid. */
export function sellPrice(price: number | string | undefined): number {
  const bid = Number(price) || 0
  return bid > 0 ? clampPrice(roundDownToCents(bid)) : bid
}
