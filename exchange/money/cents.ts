/** Tolerance for floating-point errors. Without it, 0.07 * 100 = 7.000000000000001 would round up to 8¢. */
export const FLOAT_SLACK = 1e-6

/**
 * Rounds to the nearest cent. This also removes floating-point residue: 0.1 + 0.2 − 0.3 isn't exactly 0, and
 * would show as a gain of $0.00.
 */
export function roundToCents(dollars: number): number {
  return Math.round(dollars * 100 + FLOAT_SLACK) / 100
}

/** Rounds down to a whole cent, so that nobody can spend or sell more than they have. */
export function roundDownToCents(dollars: number): number {
  return Math.floor(dollars * 100 + FLOAT_SLACK) / 100
}

/** Converts a price from a fraction of a dollar to whole cents: 0.53 becomes 53. */
export function priceInCents(price: number): number {
  return Math.round(price * 100)
}

export function roundUpToCents(dollars: number): number {
  return Math.ceil(dollars * 100 - FLOAT_SLACK) / 100
}
