import type { MarketType, PlayerBalance } from '@quorvex/api'
import { BALANCES, type BalanceKind } from './balances'
import { usePlayerSettings, useSettingsQuery } from './settings'
import { useBalance } from './wallet'

/** The balance that funds the player's orders. */
export type ActiveBalance = {
  kind: BalanceKind
  /** Undefined until it has loaded. That doesn't mean that the balance is empty. */
  amount?: number
  /** Undefined for cash, which needs no label. */
  label?: string
  /** Whether there is nothing left to spend. Never true for cash, because the player can deposit more. */
  empty: boolean
  marketType: MarketType
}

export function activeBalance(
  kind: BalanceKind,
  balance: PlayerBalance | undefined,
): ActiveBalance {
  const { field, label, marketType } = BALANCES[kind]
  const amount = balance && (balance[field] ?? 0)
  const empty = kind !== 'cash' && amount !== undefined && amount <= 0
  return { kind, amount, label, empty, marketType }
}

export function useActiveBalance(): ActiveBalance & { isLoading: boolean } {
  const { balancePreference } = usePlayerSettings()
  const settings = useSettingsQuery()
  const balance = useBalance()
  return {
    // Leave out the amount until the settings have loaded, because it is unknown which balance the player has
    // chosen.
    ...activeBalance(balancePreference, settings.data && balance.data),
    isLoading: settings.isLoading || balance.isLoading,
  }
}
