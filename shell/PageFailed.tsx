import { useSlipIsOpen } from '@quorvex/exchange/slip'
import { onNetworkChange } from '@quorvex/platform/network'
import { updates } from '@quorvex/platform/updates'
import { EmptyState, Spinner, ThemeProvider, useTheme } from '@quorvex/ui'
import { type ErrorBoundaryProps, useSegments } from 'expo-router'
import { type ReactNode, useEffect, useState } from 'react'
import { View } from 'react-native'
import { offerRestart } from './overlays/useNewerApp'
import { PageShell } from './PageShell'

/** The spinner appears after this time, because most pages load faster. */
const LATE_MS = 1_000

/** Shown instead of a page that threw an error while rendering. */
export function PageFailed(props: ErrorBoundaryProps) {
  const isTrading = useSlipIsOpen()
  return (
    <InPlaceOfPage>
      <Failure {...props} isTrading={isTrading} />
    </InPlaceOfPage>
  )
}

/** Shown after an error outside the pages, where no theme is provided. */
export function AppFailed(props: ErrorBoundaryProps) {
  return (
    <ThemeProvider>
      <Failure {...props} />
    </ThemeProvider>
  )
}

/** Shown in browsers while the page's code is loading. */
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
  // In browsers, the page's code may be gone because a newer build has replaced it. A reload gets the new
  // build.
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

/** Keeps the bars around the page. Pages outside the tabs normally render them themselves. */
function InPlaceOfPage({ children }: { children: ReactNode }) {
  // Read only once, because the segments are those of the page in front, which may later be another one.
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
