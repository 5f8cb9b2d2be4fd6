import { Button, Card, Text, useTheme } from '@quorvex/ui'
import { openRedirect, useBlockedPage } from './redirectPage'

/** Browsers may block a window that doesn't open directly after a press. This offers a button that opens it. */
export function BlockedPage() {
  const { theme } = useTheme()
  const address = useBlockedPage()
  if (!address) return null
  return (
    <Card tone="sunken" gap="sm">
      <Text align="center">
        Your browser didn’t let the window open. Go on from here, then come back.
      </Text>
      <Button
        title="Open the page"
        variant="link"
        rightIcon="external-link"
        onPress={() => void openRedirect(address, theme)}
      />
    </Card>
  )
}
