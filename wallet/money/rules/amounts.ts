import type { Numeric } from '@quorvex/api'
import { downToCents } from '@quorvex/exchange/money'

/** The least dollars that one transfer moves. */
export const MIN_DEPOSIT = 25
export const MIN_WITHDRAWAL = 1

/** An amount or a rate as a service sent it or a player typed it; what is no number counts as 0. */
export function readNumber(value: Numeric | null | undefined): number {
  const read = typeof value === 'string' ? Number(value) : (value ?? 0)
  return Number.isFinite(read) ? read : 0
}

/** What is left after taking away, in whole cents and never below 0. */
export function remaining(from: Numeric | undefined, taken: Numeric | undefined): number {
  return Math.max(0, downToCents(readNumber(from) - readNumber(taken)))
}

const CENTS_BEHIND_COMMA = /^(\d*|\d{1,3}(?:[.,]\d{3})+),(\d{0,2})$/

/**
 * What was typed or pasted as an amount of money: digits, one point, and no more than cents. Many
 * keypads have a comma for the point. In front of three digits it parts thousands.
 */
export function amountText(typed: string): string {
  const text = typed.replace(/[^\d.,]/g, '')
  const [, dollars, cents] = CENTS_BEHIND_COMMA.exec(text) ?? []
  const plain = dollars === undefined ? text : `${dollars.replaceAll('.', '')}.${cents}`
  return /^\d*(\.\d{0,2})?/.exec(plain.replaceAll(',', ''))?.[0] ?? ''
}
