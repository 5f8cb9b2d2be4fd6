/*
 * Decides which stage of the wallet the player sees. Inside the provider, WalletContent checks in
 * a fixed order for loading, missing settings, the walkthrough and the PIN, and each check returns
 * early, so the tabs mount only after all have passed. Finishing the walkthrough or entering the
 * PIN starts a refresh of the wallet's data.
 */
import type { CurrentPlayer } from '@quorvex/api'
import { useWallet, useWalletSettings, WalletProvider } from '@quorvex/wallet/core'
import { Text, useTheme, View } from '@quorvex/wallet/kit'
import { useWalletOnboarding } from '@quorvex/wallet/money'
import { type ComponentProps, useState } from 'react'
import { ActivityIndicator } from 'react-native'
import { LoadingError } from '../LoadingError'
import { PinAuth } from '../pin/PinAuth'
import { WalletWalkthrough } from '../setup/WalletWalkthrough'
import { AccountsTab } from './AccountsTab'
import { HistoryTab } from './HistoryTab'
import { SettingsTab } from './SettingsTab'
import type { WalletStart } from './views'
import { type Tab, TabBar, WalletHeader } from './WalletFrame'

type WalletProps = WalletStart & {
  player: CurrentPlayer
  onClose: () => void
  deviceMode?: 'desktop' | 'mobile'
  resolveLocation?: ComponentProps<typeof AccountsTab>['resolveLocation']
}

/** The first wallet as one screen: setup for new players, then the PIN, then three tabs. */
export function Wallet({ player, ...props }: WalletProps) {
  return (
    <WalletProvider player={player}>
      <WalletContent {...props} />
    </WalletProvider>
  )
}

function WalletContent({ onClose, deviceMode, ...start }: Omit<WalletProps, 'player'>) {
  const { loading, settings, refreshAll } = useWallet()
  const { isPinAuthenticated } = useWalletSettings()
  const { needsWalkthrough } = useWalletOnboarding()
  // "showing" keeps the walkthrough open even if needsWalkthrough turns false halfway, and "done"
  // keeps it from opening again while needsWalkthrough is still true.
  const [walkthrough, setWalkthrough] = useState<'undecided' | 'showing' | 'done'>('undecided')
  const [tab, setTab] = useState<Tab>('accounts')
  const [resetKey, setResetKey] = useState(0)
  // Setting state during render is fine here because the condition is false on the next pass.
  // React renders again at once, so the PIN page doesn't appear first.
  if (settings && needsWalkthrough && walkthrough === 'undecided') setWalkthrough('showing')

  if (loading) return <Loading />
  // Without the settings, the app can't tell whether the player has set up the wallet.
  if (!settings) {
    return <LoadingError text="Unable to load your wallet" onRetry={() => void refreshAll()} />
  }
  if (walkthrough === 'showing') {
    return (
      <WalletWalkthrough
        onExit={onClose}
        onComplete={() => {
          setWalkthrough('done')
          void refreshAll()
        }}
      />
    )
  }
  if (!isPinAuthenticated) return <PinAuth onAuthenticated={() => void refreshAll()} />

  const openTab = (next: Tab) => {
    setTab(next)
    // A new key resets the tab, so that pressing the open tab again leads back to its first page.
    setResetKey(resetKey + 1)
  }
  // The start props apply only while resetKey is 0, that is, before the first press on the tab
  // bar. After starting in a checkout, going to History and back therefore opens the list, not the
  // checkout again. SettingsTab has no key, so pressing it while it is open keeps its state.
  return (
    <View variant="screen" style={{ flex: 1 }}>
      <WalletHeader isDesktop={deviceMode === 'desktop'} onClose={onClose} />
      <TabBar tab={tab} onChange={openTab} />
      {tab === 'accounts' && <AccountsTab key={resetKey} {...(resetKey === 0 && start)} />}
      {tab === 'transactions' && <HistoryTab key={resetKey} />}
      {tab === 'settings' && <SettingsTab />}
    </View>
  )
}

function Loading() {
  const { theme } = useTheme()
  return (
    <View gap="md" padding="xl" style={{ alignItems: 'center' }}>
      <ActivityIndicator size="large" color={theme.colors.primary.default} />
      <Text color="secondary">Loading wallet...</Text>
    </View>
  )
}
