/**
 * Floating point misses by less than this: 0.07 * 100 is 7.000000000000001, and without it a 7¢
 * contract would cost 8¢.
 */
export const FLOAT_SLACK = 1e-6

/** The nearest whole cent: 0.1 + 0.2 − 0.3 is not quite 0, and would show as a gain of $0.00. */
export function toCents(dollars: number): number {
  return Math.round(dollars * 100 + FLOAT_SLACK) / 100
}

/** The whole cents in an amount: nobody can spend, or sell, more than there is. */
export function downToCents(dollars: number): number {
  return Math.floor(dollars * 100 + FLOAT_SLACK) / 100
}

/** A price in cents, as books and players count it. */
export function centsOf(price: number): number {
  return Math.round(price * 100)
}

export function upToCents(dollars: number): number {
  return Math.ceil(dollars * 100 - FLOAT_SLACK) / 100
}
