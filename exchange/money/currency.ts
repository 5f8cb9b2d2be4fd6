import type { MarketType } from '@quorvex/api'
import { type Currency, formatMoney } from '@quorvex/ui'

/** The mark that an amount carries: practice is played with Zelto Coins. */
export function currencyOf(marketType: MarketType | undefined): Currency {
  return marketType === 'FREE' ? 'Z' : 'USD'
}

/** "Z12.50": an amount in a line of text, which can't draw a coin. */
export function markedMoney(amount: number, mark: string): string {
  return formatMoney(amount).replace('$', mark)
}
