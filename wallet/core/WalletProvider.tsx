import type {
  CurrentPlayer,
  DepositLimit,
  PaymentAccount,
  PlayerAddress,
  PlayerBalance,
  WalletSettings,
  WithdrawLimit,
} from '@quorvex/api'
import { patchQuery, type RecordKey, recordsWhere, refetchRecords } from '@quorvex/frame/freshness'
import { useBalance, useWalletAccounts, walletKeys } from '@quorvex/frame/player'
import { useQueryClient } from '@tanstack/react-query'
import { createContext, type ReactNode, useContext, useEffect, useState } from 'react'
import { useWindowDimensions } from 'react-native'
import { useTransferItem } from './catalogue'
import { hasDeposit } from './hasDeposit'
import {
  addressKeys,
  useDepositLimit,
  useMyAddresses,
  useWalletActivity,
  useWalletSettingsQuery,
  useWithdrawLimit,
} from './queries'

/** The player's wallet data. Lists are empty until they have been loaded. */
export type WalletContextValue = {
  player: CurrentPlayer
  settings?: WalletSettings
  accounts: PaymentAccount[]
  balance?: PlayerBalance
  depositLimit?: DepositLimit
  withdrawLimit?: WithdrawLimit
  addresses: PlayerAddress[]
  /** Whether the first fetch of the settings or of the payment methods is still pending. */
  loading: boolean
  /** Whether the player's last PIN check was still valid when the settings last changed. */
  isPinAuthenticated: boolean
  isSetupComplete: boolean
  hasAccounts: boolean
  /** Whether the first page of orders contains a deposit that hasn't failed. */
  hasDepositOrder: boolean
  deviceMode: 'desktop' | 'mobile'
  refreshSettings: () => Promise<void>
  refreshAccounts: () => Promise<void>
  refreshBalance: () => Promise<void>
  refreshAddresses: () => Promise<void>
  refreshAll: () => Promise<void>
  updateSettings: (settings: WalletSettings) => void
  updateAccounts: (accounts: PaymentAccount[]) => void
}

export const WalletContext = createContext<WalletContextValue | null>(null)

const DESKTOP_WIDTH = 768

type WalletProviderProps = { player: CurrentPlayer; children: ReactNode }

/**
 * Provides the data that all views of the open wallet share. It comes from the query cache, so the views also
 * show what other parts of the app and pushes have changed.
 */
export function WalletProvider({ player, children }: WalletProviderProps) {
  const { width } = useWindowDimensions()
  const [deviceMode] = useState<WalletContextValue['deviceMode']>(
    width >= DESKTOP_WIDTH ? 'desktop' : 'mobile',
  )
  const settings = useWalletSettingsQuery()
  const accounts = useWalletAccounts()
  const balance = useBalance()
  const depositLimit = useDepositLimit()
  const withdrawLimit = useWithdrawLimit()
  const addresses = useMyAddresses()
  const deposit = useTransferItem('deposit')
  const orders = useWalletActivity()
  const operations = useRecordOperations()

  const latestOrders = orders.data?.pages[0]
  const isPinAuthenticated = useIsUnlocked(settings.data, settings.dataUpdatedAt)
  return (
    <WalletContext
      value={{
        player,
        settings: settings.data,
        accounts: accounts.data ?? [],
        balance: balance.data,
        depositLimit: depositLimit.data,
        withdrawLimit: withdrawLimit.data,
        addresses: addresses.data ?? [],
        loading: !settings.isFetched || !accounts.isFetched,
        isPinAuthenticated,
        isSetupComplete: Boolean(settings.data?.agreed_to_terms && settings.data.pin),
        hasAccounts: accounts.data?.some(({ status }) => status === 'active') ?? false,
        hasDepositOrder: Boolean(
          latestOrders && deposit.data && hasDeposit(latestOrders, deposit.data),
        ),
        deviceMode,
        ...operations,
      }}
    >
      {children}
    </WalletContext>
  )
}

export function useWallet(): WalletContextValue {
  const wallet = useContext(WalletContext)
  if (!wallet) throw new Error('useWallet must be used within a WalletProvider')
  return wallet
}

/**
 * Returns whether the player's last PIN check is still valid. This is evaluated only when the settings
 * change, so that a check that expires later doesn't close the page that the player is using.
 */
function useIsUnlocked(settings: WalletSettings | undefined, readAt: number): boolean {
  const [openedAt] = useState(Date.now)
  const [lastCheck, setLastCheck] = useState<{ settings?: WalletSettings; isUnlocked: boolean }>({
    isUnlocked: false,
  })
  if (lastCheck.settings === settings) return lastCheck.isUnlocked
  const expiresAt = Date.parse(settings?.auth_end_datetime ?? '')
  const isUnlocked = expiresAt > Math.max(openedAt, readAt)
  setLastCheck({ settings, isUnlocked })
  return isUnlocked
}

/** The cached records that the wallet shows: everything that a transfer changes, and the addresses. */
const SHOWN_RECORDS = recordsWhere(
  ({ changedBy, awaitedBy }) => changedBy?.includes('transfer') || awaitedBy?.includes('address'),
)

function useRecordOperations() {
  const queryClient = useQueryClient()

  // Refetch everything when the wallet opens: another device may have changed it, and not every record has a
  // push that reports changes.
  useEffect(() => {
    void refetchRecords(queryClient, SHOWN_RECORDS, ({ state }) => state.fetchStatus === 'idle')
  }, [queryClient])

  /**
   * Logs errors instead of throwing them: callers refresh after a successful write, and a failed refetch must
   * not look as if the write had failed.
   */
  const refresh = async (name: string, queryKey: RecordKey) => {
    try {
      await queryClient.invalidateQueries({ queryKey }, { throwOnError: true })
    } catch (error) {
      console.warn(`[WalletProvider] ${name} failed:`, error instanceof Error ? error.message : '')
    }
  }
  const update = (queryKey: RecordKey, data: object) =>
    patchQuery<object>(queryClient, queryKey, () => data, {})
  return {
    refreshSettings: () => refresh('refreshSettings', walletKeys.settings),
    refreshAccounts: () => refresh('refreshAccounts', walletKeys.accounts),
    refreshBalance: () => refresh('refreshBalance', walletKeys.balance),
    refreshAddresses: () => refresh('refreshAddresses', addressKeys.mine),
    refreshAll: async () => {
      await refetchRecords(queryClient, SHOWN_RECORDS)
    },
    updateSettings: (settings: WalletSettings) =>
      update(walletKeys.settings, { wallet_settings: settings }),
    updateAccounts: (accounts: PaymentAccount[]) => update(walletKeys.accounts, { accounts }),
  }
}
