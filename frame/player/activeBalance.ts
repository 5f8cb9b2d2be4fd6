import type { MarketType, Numeric, PlayerBalance } from '@quorvex/api'
import type { BalancePreference } from './settingRules'
import { usePlayerSettings, useSettingsQuery } from './settings'
import { useBalance } from './wallet'

/** The balance that funds the player's orders. */
export type ActiveBalance = {
  kind: BalancePreference
  /** Absent until it has been read: unknown is not empty. */
  amount?: number
  /** Cash needs no name. */
  label?: string
  /** Nothing left to spend. Cash never counts as empty: it can be topped up. */
  empty: boolean
  marketType: MarketType
}

const KINDS = {
  cash: { field: 'balance', label: undefined, marketType: 'FOR_MONEY' },
  promo: { field: 'promo_balance', label: 'Promo', marketType: 'FOR_MONEY' },
  zelto: { field: 'free_market_balance', label: 'Zelto Coins', marketType: 'FREE' },
} as const satisfies Record<
  BalancePreference,
  { field: keyof PlayerBalance; label?: string; marketType: MarketType }
>

export function activeBalance(
  kind: BalancePreference,
  balance: PlayerBalance | undefined,
): ActiveBalance {
  const { field, label, marketType } = KINDS[kind]
  const amount = purseAmount(balance?.[field])
  const empty = kind !== 'cash' && amount !== undefined && amount <= 0
  return { kind, amount, label, empty, marketType }
}

/** Dollars or coins, as far as the service has told them. */
export function purseAmount(told: Numeric | undefined): number | undefined {
  const amount = Number(told ?? Number.NaN)
  return Number.isNaN(amount) ? undefined : amount
}

export function useActiveBalance(): ActiveBalance & { isLoading: boolean } {
  const { balancePreference } = usePlayerSettings()
  const settings = useSettingsQuery()
  const balance = useBalance()
  return {
    // Until the settings have been read, nobody knows which of the balances is meant.
    ...activeBalance(balancePreference, settings.data && balance.data),
    isLoading: settings.isLoading || balance.isLoading,
  }
}
