import { useOnReconnect } from '@quorvex/frame/queries'
import { isOffline } from '@quorvex/platform/network'
import { updates } from '@quorvex/platform/updates'
import { EmptyState, ThemeProvider, useTheme } from '@quorvex/ui'
import { type ErrorBoundaryProps, useSegments } from 'expo-router'
import { useEffect, useState } from 'react'
import { View } from 'react-native'
import { PageShell } from './PageShell'

/** Stands in the place of a page that failed: the bars stay, also those that the page itself brings. */
export function PageFailed(props: ErrorBoundaryProps) {
  const isInTabs = useSegments()[0] === '(tabs)'
  return isInTabs ? (
    <Failure {...props} />
  ) : (
    <PageShell>
      <Failure {...props} />
    </PageShell>
  )
}

/**
 * In a browser the page's code may be gone, because the app was renewed since: only a fresh start brings
 * the new one. Without a connection the code couldn't come, and a fresh start would lose the app, too.
 */
function Failure({ retry }: ErrorBoundaryProps) {
  const { colors } = useTheme().theme
  const [awaitsNetwork, setAwaitsNetwork] = useState(false)
  const startAnew = () => void updates.reload().catch(retry)
  useEffect(() => void isOffline().then(setAwaitsNetwork), [])
  useOnReconnect(() => awaitsNetwork && startAnew())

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

/** The same for what fails around the pages, where there is no theme. */
export function AppFailed(props: ErrorBoundaryProps) {
  return (
    <ThemeProvider>
      <Failure {...props} />
    </ThemeProvider>
  )
}
