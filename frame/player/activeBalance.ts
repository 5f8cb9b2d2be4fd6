import type { MarketType, PlayerBalance } from '@quorvex/api'
import { usePlayerSettings, useSettingsQuery } from './settings'
import { useBalance } from './wallet'
import { BALANCES, type BalanceKind } from './whatPays'

/** The balance that funds the player's orders. */
export type ActiveBalance = {
  kind: BalanceKind
  /** Absent until it has been read: unknown is not empty. */
  amount?: number
  /** Cash needs no name. */
  label?: string
  /** Nothing left to spend. Cash never counts as empty: it can be topped up. */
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
    // Until the settings have been read, nobody knows which of the balances is meant.
    ...activeBalance(balancePreference, settings.data && balance.data),
    isLoading: settings.isLoading || balance.isLoading,
  }
}
