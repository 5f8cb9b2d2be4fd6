/*
 * Builds the root of the app. Once the fonts are ready, RootLayout mounts the app-wide providers
 * and the loading content, and RootNavigator fills them with the stack of pages. The two are
 * separate components because a hook sees only the providers above its own component, so the
 * navigator's hooks have to run below AppProviders. AppHosts stands beside the stack rather than
 * in a screen, so moving between pages doesn't remount it.
 */
import { ChatProvider } from '@quorvex/features/social'
import { LoadingContentContext } from '@quorvex/platform/browser/SuspenseFallback'
import { useTheme } from '@quorvex/ui'
import { Stack } from 'expo-router'
import * as SplashScreen from 'expo-splash-screen'
import { StatusBar } from 'expo-status-bar'
import { useWindowDimensions } from 'react-native'
import { AppHosts } from './overlays/AppHosts'
import { PageLoading } from './PageFailed'
import { PAGE_TITLES } from './pageTitles'
import { remountWithPlayerSession } from './sessionScreens'
import { AppProviders } from './start/AppProviders'
import { useAppFonts } from './start/fonts'
import { useProvideCurrentPage } from './useProvideCurrentPage'

// This fails where there is no splash screen, and can be ignored then.
SplashScreen.preventAutoHideAsync().catch(() => undefined)

/**
 * Compared with the shorter side of the window, so that turning the device doesn't change the
 * outcome: 390 × 844 and 844 × 390 both give 390 and stay in portrait, while 768 × 1024 gives 768
 * and may turn. Exactly 600 counts as a tablet.
 */
const MIN_TABLET_WIDTH = 600

export function RootLayout() {
  // Called in the condition itself, so the hook runs in each render. A hook added below this
  // return would be skipped while the fonts load, which breaks React's order of hooks.
  if (!useAppFonts()) return null
  return (
    <AppProviders>
      <LoadingContentContext value={<PageLoading />}>
        <RootNavigator />
      </LoadingContentContext>
    </AppProviders>
  )
}

function RootNavigator() {
  const { theme, isDark } = useTheme()
  // Follows the window instead of reading it once, so the orientation is worked out again after a
  // resize.
  const { width, height } = useWindowDimensions()
  useProvideCurrentPage()
  return (
    <ChatProvider>
      <StatusBar style={isDark ? 'light' : 'dark'} />
      <Stack
        screenLayout={remountWithPlayerSession}
        screenOptions={({ route }) => ({
          title: PAGE_TITLES[route.name],
          headerShown: false,
          // Phones stay in portrait, because in landscape the keyboard covers the field that the player is
          // typing in.
          orientation: Math.min(width, height) < MIN_TABLET_WIDTH ? 'portrait' : 'default',
          contentStyle: { backgroundColor: theme.colors.background },
        })}
      >
        <Stack.Screen name="(tabs)" />
        <Stack.Screen name="(auth)" options={{ presentation: 'modal' }} />
        <Stack.Screen name="(onboarding)" />
        <Stack.Screen name="wallet" options={{ presentation: 'modal' }} />
        <Stack.Screen name="quick-deposit" options={{ presentation: 'modal' }} />
        <Stack.Screen name="account" />
        <Stack.Screen name="account/privacy" />
        <Stack.Screen name="account/guide/index" />
        <Stack.Screen name="account/guide/[topic]" />
        <Stack.Screen name="verify-identity" />
        <Stack.Screen name="claim-reward" />
        <Stack.Screen name="change-password" />
        <Stack.Screen name="social/order/[id]" />
        <Stack.Screen name="activity" options={{ presentation: 'modal' }} />
        <Stack.Screen name="player/[id]" />
      </Stack>
      <AppHosts />
    </ChatProvider>
  )
}
