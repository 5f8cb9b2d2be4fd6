import type { MarketType, PlayerBalance } from '@quorvex/api'

/** The player's balances. Each payment comes from one of them. */
export type BalanceKind = 'cash' | 'promo' | 'zelto'

type BalanceConfig = {
  /** The field of the service's response that contains the amount. */
  field: keyof PlayerBalance
  /** The kind of markets for which it can pay: for real money or free. */
  marketType: MarketType
  /** The value of the request field that makes orders and contests use this balance instead of cash. */
  isPromo: boolean
  /** Undefined for cash, which needs no label. */
  label?: string
}

/** How the services treat each balance. */
export const BALANCES: Record<BalanceKind, BalanceConfig> = {
  cash: { field: 'balance', marketType: 'FOR_MONEY', isPromo: false },
  promo: { field: 'promo_balance', marketType: 'FOR_MONEY', isPromo: true, label: 'Promo' },
  zelto: {
    field: 'free_market_balance',
    marketType: 'FREE',
    isPromo: false,
    label: 'Zelto Coins',
  },
}

export function isBalanceKind(text: string | undefined): text is BalanceKind {
  return text !== undefined && Object.hasOwn(BALANCES, text)
}

/** Returns the balance that pays where the player can't choose one. */
export function balanceForMarket(marketType: MarketType = 'FOR_MONEY'): BalanceKind {
  return marketType === 'FREE' ? 'zelto' : 'cash'
}
