import { useMe } from '@quorvex/frame/player'
import { makeQueryClient } from '@quorvex/frame/queries'
import { ApiProvider, useApi } from '@quorvex/frame/session'
import { Button, Chip, Field, HScroller, Spinner, Text, useTheme, VStack } from '@quorvex/ui'
import { useWallet, WalletProvider } from '@quorvex/wallet/core'
import { WalletChrome } from '@quorvex/wallet/money/entry/WalletChrome'
import { QueryClientProvider } from '@tanstack/react-query'
import { router, useLocalSearchParams } from 'expo-router'
import { type ComponentType, useState } from 'react'
import { View } from 'react-native'
import { SCREENS } from './screens'
import { signInAs } from './signInAs'

/**
 * Shows the first generation of the wallet's screens, which no page of the app opens. The local service has
 * to run. `/wallet?screen=PinSetup` shows one of them.
 */
export function WalletGallery() {
  const [queryClient] = useState(makeQueryClient)
  return (
    <QueryClientProvider client={queryClient}>
      <ApiProvider>
        <Gallery />
      </ApiProvider>
    </QueryClientProvider>
  )
}

function Gallery() {
  const { mode, theme } = useTheme()
  const { screen = '' } = useLocalSearchParams<{ screen?: string }>()
  const player = useMe().data
  const Screen = SCREENS[screen]
  return (
    <View role="main" style={{ flex: 1, backgroundColor: theme.colors.background }}>
      <VStack gap="sm" padding="md">
        <PlayerPicker />
        <HScroller>
          {Object.keys(SCREENS).map(name => (
            <Chip
              key={name}
              size="sm"
              label={name}
              selected={name === screen}
              onPress={() => router.setParams({ screen: name })}
            />
          ))}
        </HScroller>
      </VStack>
      {player && Screen && (
        <WalletChrome key={mode}>
          {/* Another key for each screen, so that the wallet's data is fetched again, as when a player opens
              the wallet. */}
          <WalletProvider key={`${player.player_id} ${screen}`} player={player}>
            <View style={{ flex: 1, width: '100%', maxWidth: 600, alignSelf: 'center' }}>
              <LoadedScreen screen={Screen} />
            </View>
          </WalletProvider>
        </WalletChrome>
      )}
    </View>
  )
}

/** Waits until the wallet's data has loaded, because its screens expect that. */
function LoadedScreen({ screen: Screen }: { screen: ComponentType }) {
  return useWallet().loading ? <Spinner style={{ padding: 48 }} /> : <Screen />
}

/** Signs in any player of the local service. */
function PlayerPicker() {
  const { ready, refresh } = useApi()
  const name = useMe().data?.username
  const [username, setUsername] = useState('testplayer')
  const [problem, setProblem] = useState('')
  const signIn = () =>
    signInAs(username)
      .then(refresh)
      .then(
        () => setProblem(''),
        () => setProblem('The local service doesn’t know them, or doesn’t run: npm run service'),
      )
  return (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 }}>
      <Field label="Player" value={username} onChangeText={setUsername} autoCapitalize="none" />
      <Button
        title="Enter"
        size="sm"
        variant="outline"
        disabled={!ready}
        onPress={() => void signIn()}
      />
      <Text variant="caption" color="textSecondary">
        {problem || name || 'Nobody is signed in'}
      </Text>
    </View>
  )
}
