import { useSlipIsOpen } from '@quorvex/exchange/slip'
import { onNetworkChange } from '@quorvex/platform/network'
import { updates } from '@quorvex/platform/updates'
import { EmptyState, Spinner, ThemeProvider, useTheme } from '@quorvex/ui'
import { type ErrorBoundaryProps, useSegments } from 'expo-router'
import { type ReactNode, useEffect, useState } from 'react'
import { View } from 'react-native'
import { offerRestart } from './overlays/useNewerApp'
import { PageShell } from './PageShell'

/** Most pages come at once, and need nothing before them. */
const LATE_MS = 1_000

/** Stands in the place of a page that failed. */
export function PageFailed(props: ErrorBoundaryProps) {
  const isTrading = useSlipIsOpen()
  return (
    <InPlaceOfPage>
      <Failure {...props} isTrading={isTrading} />
    </InPlaceOfPage>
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

/** In a browser, while the page's code is on its way. */
export function PageComing() {
  const [isLate, setIsLate] = useState(false)
  const [isOffline, setIsOffline] = useState(false)
  useEffect(() => {
    const waiting = setTimeout(setIsLate, LATE_MS, true)
    return () => clearTimeout(waiting)
  }, [])
  useEffect(() => onNetworkChange(isOnline => setIsOffline(!isOnline)), [])

  if (!isOffline && !isLate) return null
  return (
    <InPlaceOfPage>
      <Middle>
        {isOffline ? (
          <EmptyState
            title="You’re offline"
            description="This page opens as soon as the connection is back."
          />
        ) : (
          <Spinner />
        )}
      </Middle>
    </InPlaceOfPage>
  )
}

function Failure({ retry, isTrading }: ErrorBoundaryProps & { isTrading?: boolean }) {
  // In a browser the page's code may be gone, because the app was renewed since: a fresh start brings the new one.
  const startAnew = () => (isTrading ? offerRestart() : void updates.reload().catch(retry))
  return (
    <Middle>
      <EmptyState
        title="This page couldn’t be opened"
        description="Your money and your orders are safe."
        onRetry={startAnew}
      />
    </Middle>
  )
}

/** The bars stay, also those that the page itself brings. */
function InPlaceOfPage({ children }: { children: ReactNode }) {
  // Later the segments are those of the page that covers this one.
  const [isInTabs] = useState(useSegments()[0] === '(tabs)')
  return isInTabs ? children : <PageShell>{children}</PageShell>
}

function Middle({ children }: { children: ReactNode }) {
  const { colors } = useTheme().theme
  return (
    <View style={{ flex: 1, justifyContent: 'center', backgroundColor: colors.background }}>
      {children}
    </View>
  )
}
