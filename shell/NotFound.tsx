/*
 * Fills the page with a message that it doesn't exist, on the theme's background, and offers two
 * ways out, to the markets or the contests, both of which go through `replaceFinishedPage`.
 */
import { replaceFinishedPage } from '@quorvex/frame'
import { EmptyState, useTheme } from '@quorvex/ui'
import { View } from 'react-native'

export function NotFound() {
  const { theme } = useTheme()
  return (
    <View style={{ flex: 1, justifyContent: 'center', backgroundColor: theme.colors.background }}>
      <EmptyState
        tone="notFound"
        title="This page doesn't exist"
        description="The link may be old, or the contest may have been removed."
        actionLabel="Go to markets"
        onAction={() => replaceFinishedPage('/markets')}
        linkLabel="Browse contests"
        onLink={() => replaceFinishedPage('/contests')}
      />
    </View>
  )
}
