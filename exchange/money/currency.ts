import type { MarketType } from '@quorvex/api'
import type { Currency } from '@quorvex/ui'

/** Practice markets are played with Zelto Coins, which `formatMoney` calls "Z". */
export function currencyOf(marketType: MarketType | undefined): Currency {
  return marketType === 'FREE' ? 'Z' : 'USD'
}
