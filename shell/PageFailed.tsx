import { useSlip } from '@quorvex/exchange/slip'
import { useOnReconnect } from '@quorvex/frame/queries'
import { isOffline } from '@quorvex/platform/network'
import { hasTyped } from '@quorvex/platform/typedText'
import { updates } from '@quorvex/platform/updates'
import { EmptyState, ThemeProvider, useNativeOverlayCount, useTheme } from '@quorvex/ui'
import { type ErrorBoundaryProps, useIsFocused, useSegments } from 'expo-router'
import { useEffect, useEffectEvent, useState } from 'react'
import { View } from 'react-native'
import { PageShell } from './PageShell'

/** A connection that has just come back still loses requests. */
const SETTLES_MS = 500

/** Stands in the place of a page that failed: the bars stay, also those that the page itself brings. */
export function PageFailed(props: ErrorBoundaryProps) {
  // Later the segments are those of the page that covers this one.
  const [isInTabs] = useState(useSegments()[0] === '(tabs)')
  const failure = <Failure {...props} isInSight={useIsFocused()} />
  return isInTabs ? failure : <PageShell>{failure}</PageShell>
}

/**
 * In a browser the page's code may be gone, because the app was renewed since: only a fresh start brings
 * the new one. Without a connection the code couldn't come: once that is back the app starts anew by itself,
 * but only where the player waits for the page and has begun nothing else.
 */
function Failure({ retry, isInSight }: ErrorBoundaryProps & { isInSight: boolean }) {
  const { colors } = useTheme().theme
  const [awaitsNetwork, setAwaitsNetwork] = useState(false)
  const [isBack, setIsBack] = useState(false)
  const startAnew = () => void updates.reload().catch(retry)
  useEffect(() => void isOffline().then(setAwaitsNetwork), [])
  useOnReconnect(() => awaitsNetwork && setTimeout(setIsBack, SETTLES_MS, true))
  const open = useEffectEvent(() => (hasBegunNothing() ? startAnew() : setAwaitsNetwork(false)))
  const isInFront = useNativeOverlayCount() === 0 && isInSight
  useEffect(() => {
    if (isInFront && isBack) open()
  }, [isInFront, isBack])

  return (
    <View style={{ flex: 1, justifyContent: 'center', backgroundColor: colors.background }}>
      {awaitsNetwork ? (
        <EmptyState
          title="You’re offline"
          description="This page opens as soon as the connection is back."
        />
      ) : (
        <EmptyState
          title="This page couldn’t be opened"
          description="Your money and your orders are safe."
          onRetry={startAnew}
        />
      )}
    </View>
  )
}

function hasBegunNothing(): boolean {
  return !hasTyped() && !useSlip.getState().open
}

/** The same for what fails around the pages, where there is no theme. */
export function AppFailed(props: ErrorBoundaryProps) {
  return (
    <ThemeProvider>
      <Failure {...props} isInSight />
    </ThemeProvider>
  )
}
