const HIGHEST_PRICE = 0.99
const LOWEST_PRICE = 0.01

// 0.07 * 100 is 7.000000000000001: without this slack a 7¢ contract would cost 8¢.
const FLOAT_SLACK = 1e-6

/** Rounds up to a whole cent, because orders rest only on whole cents. */
export function buyPrice(price: number | string | undefined): number {
  const asked = Number(price) || 0
  if (asked <= 0) return asked
  return Math.min(HIGHEST_PRICE, Math.ceil(asked * 100 - FLOAT_SLACK) / 100)
}

/** Rounds down to a whole cent: a sale never asks more than was bid. */
export function sellPrice(price: number | string | undefined): number {
  const bid = Number(price) || 0
  if (bid <= 0) return bid
  return Math.max(LOWEST_PRICE, Math.floor(bid * 100 + FLOAT_SLACK) / 100)
}
