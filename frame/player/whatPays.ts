import type { MarketType, PlayerBalance } from '@quorvex/api'

/** The player's balances. Whatever is paid for is paid from one of them. */
export type BalanceKind = 'cash' | 'promo' | 'zelto'

type BalanceFacts = {
  /** Where the service tells what is in it. */
  field: keyof PlayerBalance
  /** What it can pay for. */
  marketType: MarketType
  /** How orders and contests are told to take it instead of cash. */
  isPromo: boolean
  /** Cash needs no name. */
  label?: string
}

/** What each is to the services. */
export const BALANCES: Record<BalanceKind, BalanceFacts> = {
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

/** Where the player has no say. */
export function whatPays(marketType: MarketType = 'FOR_MONEY'): BalanceKind {
  return marketType === 'FREE' ? 'zelto' : 'cash'
}
