import { toCents } from '@quorvex/exchange/money'

/** The number that a text begins with, in whole cents: what is shown is what is sent. */
export function amountIn(text: string): number {
  const [number = '0'] = /^\s*(?:\d+\.?\d*|\.\d+)/.exec(text) ?? []
  return toCents(Number(number))
}

/** What a stake wins at American odds, beside the stake itself. */
export function toWin(amount: number, odds: number | undefined): number {
  if (!odds || amount <= 0) return 0
  return toCents(odds > 0 ? (amount * odds) / 100 : (amount * 100) / -odds)
}
