import {
  type CurrentPlayer,
  type DepositLimit,
  getMyAddresses,
  getPlayerBalance,
  type PaymentAccount,
  type PlayerAddress,
  type PlayerBalance,
  WalletApi,
  type WalletSettings,
  type WithdrawLimit,
} from '@quorvex/api'
import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useEffectEvent,
  useState,
} from 'react'
import { useWindowDimensions } from 'react-native'
import { hasDeposit } from './hasDeposit'

type WalletState = {
  /** Nothing until they have been read. */
  settings?: WalletSettings
  accounts: PaymentAccount[]
  /** Until then an empty list says nothing. */
  hasReadAccounts: boolean
  balance?: PlayerBalance
  depositLimit?: DepositLimit
  withdrawLimit?: WithdrawLimit
  addresses: PlayerAddress[]
  /** The first load is still under way. */
  loading: boolean
  /** As of when the settings came: the clock alone doesn't change it. */
  isPinAuthenticated: boolean
  /** The latest orders hold a deposit that went through. */
  hasDepositOrder: boolean
}

export type WalletContextValue = WalletState & {
  player: CurrentPlayer
  isSetupComplete: boolean
  hasAccounts: boolean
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

/** What every view of one open wallet shares. Nothing of it outlives the wallet. */
export function WalletProvider({ player, children }: WalletProviderProps) {
  const { width } = useWindowDimensions()
  const [deviceMode] = useState<WalletContextValue['deviceMode']>(
    width >= DESKTOP_WIDTH ? 'desktop' : 'mobile',
  )
  const [state, setState] = useState<WalletState>({
    accounts: [],
    hasReadAccounts: false,
    addresses: [],
    loading: true,
    isPinAuthenticated: false,
    hasDepositOrder: false,
  })
  const change = (fields: Partial<WalletState>) => setState(current => ({ ...current, ...fields }))
  const refreshAll = async () => change({ ...(await readAll()), loading: false })

  const loadFirst = useEffectEvent(refreshAll)
  useEffect(() => void loadFirst(), [])

  const { settings, accounts } = state
  return (
    <WalletContext
      value={{
        ...state,
        player,
        deviceMode,
        isSetupComplete: Boolean(settings?.agreed_to_terms && settings.pin),
        hasAccounts: accounts.some(({ status }) => status === 'active'),
        refreshSettings: () => refresh('refreshSettings', readSettings, change),
        refreshAccounts: () => refresh('refreshAccounts', readAccounts, change),
        refreshBalance: () => refresh('refreshBalance', readBalance, change),
        refreshAddresses: () => refresh('refreshAddresses', readAddresses, change),
        refreshAll,
        updateSettings: newSettings => change(withSettings(newSettings)),
        updateAccounts: newAccounts => change({ accounts: newAccounts }),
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

type Read = () => Promise<Partial<WalletState>>

const readSettings: Read = async () =>
  withSettings((await WalletApi.getWalletSettings()).wallet_settings)
const readAccounts: Read = async () => ({
  accounts: (await WalletApi.getMyAccounts()).accounts ?? [],
  hasReadAccounts: true,
})
const readBalance: Read = async () => ({ balance: (await getPlayerBalance()).player_balance })
const readAddresses: Read = async () => ({
  addresses: (await getMyAddresses()).player_addresses ?? [],
})
const readDepositLimit: Read = async () => {
  const answer = await WalletApi.getMyDepositLimit()
  return { depositLimit: answer.player_deposit_limit ?? answer.deposit_limit }
}
const readWithdrawLimit: Read = async () => {
  const answer = await WalletApi.getMyWithdrawLimit()
  return { withdrawLimit: answer.player_withdraw_limit ?? answer.withdraw_limit }
}
const readDeposits: Read = async () => {
  const [{ item }, page] = await Promise.all([
    WalletApi.getItemByIdentifier('deposit'),
    WalletApi.getMyOrders(0),
  ])
  return item ? { hasDepositOrder: hasDeposit(page, item) } : {}
}

/** Whatever could be read. A failed read takes nothing else along, and leaves the last good value. */
async function readAll(): Promise<Partial<WalletState>> {
  const reads = await Promise.allSettled(
    [
      readSettings,
      readAccounts,
      readBalance,
      readDepositLimit,
      readWithdrawLimit,
      readAddresses,
      readDeposits,
    ].map(read => read()),
  )
  return Object.assign({}, ...reads.map(read => (read.status === 'fulfilled' ? read.value : {})))
}

/** Whoever asks has done its own work already: a failure here must not look like one of theirs. */
async function refresh(name: string, read: Read, apply: (fields: Partial<WalletState>) => void) {
  try {
    apply(await read())
  } catch (error) {
    console.warn(`[WalletProvider] ${name} failed:`, error instanceof Error ? error.message : '')
  }
}

function withSettings(settings: WalletSettings | undefined) {
  const until = settings?.auth_end_datetime
  return { settings, isPinAuthenticated: Boolean(until) && Date.parse(until ?? '') > Date.now() }
}
