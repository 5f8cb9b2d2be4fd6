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
  const amount = balance && purseAmount(balance[field])
  const empty = kind !== 'cash' && amount !== undefined && amount <= 0
  return { kind, amount, label, empty, marketType }
}

/** Dollars or coins: the service may leave out a balance with nothing in it. */
export function purseAmount(told: number | undefined): number {
  return told ?? 0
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
