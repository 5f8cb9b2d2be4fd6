import type { Numeric } from '@quorvex/api'

// 19.99 * 100 is 1998.9999999999998: without this slack a cent would be lost.
const FLOAT_SLACK = 1e-6

/** An amount or a rate as a service sent it; what is no number counts as 0. */
export function readNumber(value: Numeric | null | undefined): number {
  const read = typeof value === 'string' ? Number(value) : (value ?? 0)
  return Number.isFinite(read) ? read : 0
}

/** What is left after taking away, in whole cents and never below 0. */
export function remaining(from: Numeric | undefined, taken: Numeric | undefined): number {
  const left = readNumber(from) - readNumber(taken)
  return Math.max(0, Math.floor(left * 100 + FLOAT_SLACK) / 100)
}
