import { updates } from '@quorvex/platform/updates'
import { EmptyState, ThemeProvider, useTheme } from '@quorvex/ui'
import type { ErrorBoundaryProps } from 'expo-router'
import { View } from 'react-native'

/**
 * Stands in the place of a page that failed. In a browser its code may be gone, because the app was
 * renewed since: only a fresh start brings the new one.
 */
export function PageFailed({ retry }: ErrorBoundaryProps) {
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
      <PageFailed {...props} />
    </ThemeProvider>
  )
}
