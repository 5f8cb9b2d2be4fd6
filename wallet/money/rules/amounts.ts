import { roundDownToCents } from '@quorvex/exchange/money'

/** Minimum amounts of one transfer, in dollars. */
export const MIN_DEPOSIT = 25
export const MIN_WITHDRAWAL = 1

/**
 * Rounds fees to the nearest cent without correcting floating-point errors: $37 at 1.5 % is slightly less
 * than 55.5 cents, and costs 55.
 */
export function nearestCent(dollars: number): number {
  return Math.round(dollars * 100) / 100
}

/** Returns the difference, rounded down to whole cents, or 0 if it is negative. */
export function remaining(from: number | undefined, taken: number | undefined): number {
  return Math.max(0, roundDownToCents((from ?? 0) - (taken ?? 0)))
}
