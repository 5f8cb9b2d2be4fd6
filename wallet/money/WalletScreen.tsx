/*
 * Opens the wallet as a full page, with its own title bar and close button. It shows a spinner
 * until the session and the player are known, then either a sign-in prompt or the wallet itself.
 * If the player could not be loaded, the title bar stays and an error with a retry takes the
 * wallet's place. Values left by the previous page are read once on the first render and handed
 * down to the wallet when it finally mounts.
 */
import { leavePage } from '@quorvex/frame'
import { useMe, useWalletHandoff } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import {
  Divider,
  EmptyState,
  HStack,
  Icon,
  Spinner,
  Text,
  UncoveredView,
  useTheme,
} from '@quorvex/ui'
import { WalletProvider } from '@quorvex/wallet/core'
import { router, useLocalSearchParams } from 'expo-router'
import { useEffect, useState } from 'react'
import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { WalletChrome } from './entry/WalletChrome'
import { WalletEntry } from './entry/WalletEntry'

export function WalletScreen() {
  const { ready, authenticated } = useApi()
  const me = useMe()
  const { colors } = useTheme().theme
  const insets = useSafeAreaInsets()
  // This has to stay above the early returns: it is a hook, and its values must outlast the
  // spinner.
  const start = useStart()
  const close = () => leavePage('/(tabs)/portfolio')
  const player = me.data

  const page = { flex: 1, paddingTop: insets.top, backgroundColor: colors.background }
  // The player only matters after sign-in, so a signed-out visitor gets the prompt without waiting
  // for that query.
  if (!ready || (authenticated && me.isPending)) {
    return (
      <View style={[page, { justifyContent: 'center' }]}>
        <Spinner size="large" />
      </View>
    )
  }
  if (!authenticated) {
    return (
      <View style={[page, { justifyContent: 'center' }]}>
        <EmptyState
          icon="lock"
          title="Sign in to open your wallet"
          actionLabel="Sign in"
          onAction={() => router.push('/(auth)/phone')}
        />
      </View>
    )
  }
  return (
    <View style={page}>
      <HStack justify="space-between" paddingX="lg" paddingY="md">
        <Text variant="h3" role="heading" aria-level={1}>
          Wallet
        </Text>
        <UncoveredView>
          <Icon.Button
            icon="x"
            size={20}
            color="textSecondary"
            label="Close wallet"
            reach={8}
            onPress={close}
          />
        </UncoveredView>
      </HStack>
      <Divider />
      <View style={{ flex: 1, overflow: 'hidden' }}>
        {player ? (
          <WalletChrome>
            <WalletProvider player={player}>
              <WalletEntry {...start} onClose={close} />
            </WalletProvider>
          </WalletChrome>
        ) : (
          <EmptyState
            tone="error"
            title="Your wallet could not be opened"
            actionLabel="Try again"
            onAction={() => void me.refetch()}
          />
        )}
      </View>
    </View>
  )
}

/** Reads what the previous page has passed to the wallet, and clears it for the next visit. */
function useStart() {
  const { view } = useLocalSearchParams<{ view?: string }>()
  // The initialiser runs on the first render, before the effect below clears the store. Reading
  // the store on each render instead would lose the draft order as soon as it is consumed.
  const [start] = useState(() => {
    const { shortfall, draftOrder, accountId } = useWalletHandoff.getState()
    return {
      initialForm: view,
      initialCheckoutOrder: draftOrder,
      initialCheckoutAccountId: accountId,
      shortfall,
    }
  })
  useEffect(() => useWalletHandoff.getState().consume(), [])
  return start
}
