import { downToCents } from '@quorvex/exchange/money'

/** The least dollars that one transfer moves. */
export const MIN_DEPOSIT = 25
export const MIN_WITHDRAWAL = 1

/** An amount or a rate as a service sent it; what is no number counts as 0. */
export function readNumber(value: number | null | undefined): number {
  const read = typeof value === 'string' ? Number(value) : (value ?? 0)
  return Number.isFinite(read) ? read : 0
}

/** For fees, without slack for floating point: $37 at 1.5 % comes to a hair less than 55.5 cents, and costs 55. */
export function nearestCent(dollars: number): number {
  return Math.round(dollars * 100) / 100
}

/** What is left after taking away, in whole cents and never below 0. */
export function remaining(from: number | undefined, taken: number | undefined): number {
  return Math.max(0, downToCents(readNumber(from) - readNumber(taken)))
}
