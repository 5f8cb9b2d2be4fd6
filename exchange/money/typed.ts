import { toCents } from './cents'

/** What a field for money keeps of what is typed or pasted: digits, points and commas, and no part of a cent. */
export function amountText(typed: string): string {
  return typed.replace(/[^\d.,]/g, '').replace(/(\.\d\d)\d+$/, '$1')
}

const PLAIN = /^-?(\d+\.?\d*|\.\d+)$/
const GROUPED = /^-?\d{1,3}(,\d{3})+(\.\d*)?$/
/** Many keypads have a comma for the point. In front of three digits it parts thousands. */
const CENTS_BEHIND_COMMA = /^-?(\d+|\d{1,3}(\.\d{3})+),\d{0,2}$/

/**
 * The amount that a player means by "1,000", "$20" or "12,50", in whole cents. Nothing typed is 0, and
 * what is no amount is NaN, which fails every check.
 */
export function typedAmount(text: string): number {
  const figure = text.trim().replace(/^\$\s*/, '')
  if (figure === '') return 0
  if (PLAIN.test(figure)) return toCents(Number(figure))
  if (GROUPED.test(figure)) return toCents(Number(figure.replaceAll(',', '')))
  if (!CENTS_BEHIND_COMMA.test(figure)) return Number.NaN
  return toCents(Number(figure.replaceAll('.', '').replace(',', '.')))
}

/** The amount that a text begins with; 0 where it begins with none. */
export function leadingAmount(text: string): number {
  const [figure = ''] = /^\s*\$?[\d.,]+/.exec(text) ?? []
  return typedAmount(figure) || 0
}
