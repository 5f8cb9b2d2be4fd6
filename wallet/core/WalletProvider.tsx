import type {
  CurrentPlayer,
  DepositLimit,
  PaymentAccount,
  PlayerAddress,
  PlayerBalance,
  WalletSettings,
  WithdrawLimit,
} from '@quorvex/api'
import { bringIn, type RecordKey, readAnew, recordsWhere } from '@quorvex/frame/freshness'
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

/** The player's records as far as they have been read: a list may be empty because it hasn't been. */
export type WalletContextValue = {
  player: CurrentPlayer
  settings?: WalletSettings
  accounts: PaymentAccount[]
  balance?: PlayerBalance
  depositLimit?: DepositLimit
  withdrawLimit?: WithdrawLimit
  addresses: PlayerAddress[]
  /** What the wallet can't be shown without is being read for the first time. */
  loading: boolean
  /** The last check of the PIN still held when the settings last changed. */
  isPinAuthenticated: boolean
  isSetupComplete: boolean
  hasAccounts: boolean
  /** The latest orders hold a deposit that went through. */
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
 * What every view of an open wallet shares. The records are those of the one cache: what marks them
 * stale there, wherever it happened, has them read anew here.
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

/** Judged when the settings change: a PIN that runs out later takes no page from under the player. */
function useIsUnlocked(settings: WalletSettings | undefined, readAt: number): boolean {
  const [openedAt] = useState(Date.now)
  const [judged, setJudged] = useState<{ settings?: WalletSettings; isUnlocked: boolean }>({
    isUnlocked: false,
  })
  if (judged.settings === settings) return judged.isUnlocked
  const heldUntil = Date.parse(settings?.auth_end_datetime ?? '')
  const isUnlocked = heldUntil > Math.max(openedAt, readAt)
  setJudged({ settings, isUnlocked })
  return isUnlocked
}

/** What the wallet shows: all that a transfer changes, and the addresses. */
const SHOWN_RECORDS = recordsWhere(
  ({ changes, awaitedBy }) => changes?.includes('transfer') || awaitedBy?.includes('address'),
)

function useRecordOperations() {
  const queryClient = useQueryClient()

  // Another device may have changed the wallet while it was closed here, and no push reports that for every record.
  useEffect(() => {
    void readAnew(queryClient, SHOWN_RECORDS, ({ state }) => state.fetchStatus === 'idle')
  }, [queryClient])

  /** Whoever asks has done its own work already: a failure here must not look like one of theirs. */
  const refresh = async (name: string, queryKey: RecordKey) => {
    try {
      await queryClient.invalidateQueries({ queryKey }, { throwOnError: true })
    } catch (error) {
      console.warn(`[WalletProvider] ${name} failed:`, error instanceof Error ? error.message : '')
    }
  }
  const update = (queryKey: RecordKey, answer: object) =>
    bringIn<object>(queryClient, queryKey, () => answer, {})
  return {
    refreshSettings: () => refresh('refreshSettings', walletKeys.settings),
    refreshAccounts: () => refresh('refreshAccounts', walletKeys.accounts),
    refreshBalance: () => refresh('refreshBalance', walletKeys.balance),
    refreshAddresses: () => refresh('refreshAddresses', addressKeys.mine),
    refreshAll: async () => {
      await readAnew(queryClient, SHOWN_RECORDS)
    },
    updateSettings: (settings: WalletSettings) =>
      update(walletKeys.settings, { wallet_settings: settings }),
    updateAccounts: (accounts: PaymentAccount[]) => update(walletKeys.accounts, { accounts }),
  }
}
