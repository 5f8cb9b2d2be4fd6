import { updates } from '@quorvex/platform/updates'
import { EmptyState, ThemeProvider, useTheme } from '@quorvex/ui'
import { type ErrorBoundaryProps, useSegments } from 'expo-router'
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
 * the new one.
 */
function Failure({ retry }: ErrorBoundaryProps) {
  const { colors } = useTheme().theme
  return (
    <View style={{ flex: 1, justifyContent: 'center', backgroundColor: colors.background }}>
      <EmptyState
        title="This page couldn’t be opened"
        description="Your money and your orders are safe."
        onRetry={() => updates.reload().catch(retry)}
      />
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
