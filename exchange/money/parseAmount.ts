import { roundToCents } from './cents'

/**
 * Filters the text of a money field as the player types or pastes: keeps digits, points and commas, and at
 * most two decimals.
 */
export function cleanAmountInput(typed: string): string {
  return typed.replace(/[^\d.,]/g, '').replace(/(\.\d\d)\d+$/, '$1')
}

const PLAIN = /^-?(\d+\.?\d*|\.\d+)$/
const GROUPED = /^-?\d{1,3}(,\d{3})+(\.\d*)?$/
/** Many keypads have a comma instead of a point. Before three digits, a comma separates thousands. */
const DECIMAL_COMMA = /^-?(\d+|\d{1,3}(\.\d{3})+),\d{0,2}$/

/**
 * Parses an amount such as "1,000", "$20" or "12,50" and rounds it to cents. Empty text is 0. Text that isn't
 * an amount is NaN, for which every comparison is false.
 */
export function parseAmount(text: string): number {
  const digits = text.trim().replace(/^\$\s*/, '')
  if (digits === '') return 0
  if (PLAIN.test(digits)) return roundToCents(Number(digits))
  if (GROUPED.test(digits)) return roundToCents(Number(digits.replaceAll(',', '')))
  if (!DECIMAL_COMMA.test(digits)) return Number.NaN
  return roundToCents(Number(digits.replaceAll('.', '').replace(',', '.')))
}

/** Parses the amount at the beginning of a text such as "7.5 dollars". Returns 0 if there is none. */
export function parseLeadingAmount(text: string): number {
  const [digits = ''] = /^\s*\$?[\d.,]+/.exec(text) ?? []
  return parseAmount(digits) || 0
}
