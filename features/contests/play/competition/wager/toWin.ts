import { roundToCents } from '@quorvex/exchange/money'

/** Returns the winnings of a stake at American odds, without the stake itself. */
export function toWin(amount: number, odds: number | undefined): number {
  if (!odds || amount <= 0) return 0
  return roundToCents(odds > 0 ? (amount * odds) / 100 : (amount * 100) / -odds)
}
