import { toCents } from './cents'

/**
 * Filters the text of a money field as the player types or pastes: keeps digits, points and commas, and at
 * most two decimals.
 */
export function amountText(typed: string): string {
  return typed.replace(/[^\d.,]/g, '').replace(/(\.\d\d)\d+$/, '$1')
}

const PLAIN = /^-?(\d+\.?\d*|\.\d+)$/
const GROUPED = /^-?\d{1,3}(,\d{3})+(\.\d*)?$/
/** Many keypads have a comma instead of a point. Before three digits, a comma separates thousands. */
const CENTS_BEHIND_COMMA = /^-?(\d+|\d{1,3}(\.\d{3})+),\d{0,2}$/

/**
 * Parses an amount such as "1,000", "$20" or "12,50" and rounds it to cents. Empty text is 0. Text that isn't
 * an amount is NaN, for which every comparison is false.
 */
export function typedAmount(text: string): number {
  const figure = text.trim().replace(/^\$\s*/, '')
  if (figure === '') return 0
  if (PLAIN.test(figure)) return toCents(Number(figure))
  if (GROUPED.test(figure)) return toCents(Number(figure.replaceAll(',', '')))
  if (!CENTS_BEHIND_COMMA.test(figure)) return Number.NaN
  return toCents(Number(figure.replaceAll('.', '').replace(',', '.')))
}

/** Parses the amount at the beginning of a text such as "7.5 dollars". Returns 0 if there is none. */
export function leadingAmount(text: string): number {
  const [figure = ''] = /^\s*\$?[\d.,]+/.exec(text) ?? []
  return typedAmount(figure) || 0
}
