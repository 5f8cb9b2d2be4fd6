import type { MarketType } from '@quorvex/api'
import type { Currency } from '@quorvex/ui'

/** The mark that an amount carries: practice is played with Zelto Coins. */
export function currencyOf(marketType: MarketType | undefined): Currency {
  return marketType === 'FREE' ? 'Z' : 'USD'
}
