import { toCents } from '@quorvex/exchange/money'

/** The number that a text begins with, in whole cents: what is shown is what is sent. */
export function amountIn(text: string): number {
  const [number = '0'] = /^\s*(?:\d+\.?\d*|\.\d+)/.exec(text) ?? []
  return toCents(Number(number))
}
