import { useIsSlipOpen } from '@quorvex/exchange/slip'
import { onNetworkChange } from '@quorvex/platform/network'
import { updates } from '@quorvex/platform/updates'
import { EmptyState, Spinner, ThemeProvider, useTheme } from '@quorvex/ui'
import { type ErrorBoundaryProps, useSegments } from 'expo-router'
import { type ReactNode, useEffect, useState } from 'react'
import { View } from 'react-native'
import { offerRestart } from './overlays/useOfferNewBuild'
import { PageShell } from './PageShell'

/** The spinner appears after this time, because most pages load faster. */
const SPINNER_DELAY_MS = 1_000

/** Shown instead of a page that threw an error while rendering. */
export function PageFailed(props: ErrorBoundaryProps) {
  const isTrading = useIsSlipOpen()
  return (
    <PagePlaceholder>
      <Failure {...props} isTrading={isTrading} />
    </PagePlaceholder>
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
export function PageLoading() {
  const [isSlow, setIsSlow] = useState(false)
  const [isOffline, setIsOffline] = useState(false)
  useEffect(() => {
    const waiting = setTimeout(setIsSlow, SPINNER_DELAY_MS, true)
    return () => clearTimeout(waiting)
  }, [])
  useEffect(() => onNetworkChange(isOnline => setIsOffline(!isOnline)), [])

  if (!isOffline && !isSlow) return null
  return (
    <PagePlaceholder>
      <Centered>
        {isOffline ? (
          <EmptyState
            title="You’re offline"
            description="This page opens as soon as the connection is back."
          />
        ) : (
          <Spinner />
        )}
      </Centered>
    </PagePlaceholder>
  )
}

function Failure({ retry, isTrading }: ErrorBoundaryProps & { isTrading?: boolean }) {
  // In browsers, the page's code may be gone because a newer build has replaced it. A reload gets the new
  // build.
  const restart = () => (isTrading ? offerRestart() : void updates.reload().catch(retry))
  return (
    <Centered>
      <EmptyState
        title="This page couldn’t be opened"
        description="Your money and your orders are safe."
        onRetry={restart}
      />
    </Centered>
  )
}

/** Keeps the bars around the page. Pages outside the tabs normally render them themselves. */
function PagePlaceholder({ children }: { children: ReactNode }) {
  // Read only once, because the segments are those of the page in front, which may later be another one.
  const [isInTabs] = useState(useSegments()[0] === '(tabs)')
  return isInTabs ? children : <PageShell>{children}</PageShell>
}

function Centered({ children }: { children: ReactNode }) {
  const { colors } = useTheme().theme
  return (
    <View style={{ flex: 1, justifyContent: 'center', backgroundColor: colors.background }}>
      {children}
    </View>
  )
}
