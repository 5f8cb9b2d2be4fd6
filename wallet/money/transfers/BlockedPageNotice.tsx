import { Button, Card, Text, useTheme } from '@quorvex/ui'
import { openRedirect, useBlockedUrl } from './redirectPage'

/** Browsers may block a window that doesn't open directly after a press. This offers a button that opens it. */
export function BlockedPageNotice() {
  const { theme } = useTheme()
  const url = useBlockedUrl()
  if (!url) return null
  return (
    <Card tone="sunken" gap="sm">
      <Text align="center">
        Your browser didn’t let the window open. Go on from here, then come back.
      </Text>
      <Button
        title="Open the page"
        variant="link"
        rightIcon="external-link"
        onPress={() => void openRedirect(url, theme)}
      />
    </Card>
  )
}
