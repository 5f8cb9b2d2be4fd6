import { downToCents } from '@quorvex/exchange/money'

/** The least dollars that one transfer moves. */
export const MIN_DEPOSIT = 25
export const MIN_WITHDRAWAL = 1

/** For fees, without slack for floating point: $37 at 1.5 % comes to a hair less than 55.5 cents, and costs 55. */
export function nearestCent(dollars: number): number {
  return Math.round(dollars * 100) / 100
}

/** What is left after taking away, in whole cents and never below 0. */
export function remaining(from: number | undefined, taken: number | undefined): number {
  return Math.max(0, downToCents((from ?? 0) - (taken ?? 0)))
}
