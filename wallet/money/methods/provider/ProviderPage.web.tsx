/*
 * Ties a separate browser window to this component: it opens on mount, is closed and opened anew
 * when `url` changes, and closes on unmount. The player sees either a button to open it again or,
 * if the window was blocked, a notice.
 */
import { Button, Text, useTheme } from '@quorvex/ui'
import { useEffect, useEffectEvent } from 'react'
import { View } from 'react-native'
import { BlockedPageNotice } from '../../transfers/BlockedPageNotice'
import { closeRedirect, openRedirect, useBlockedUrl } from '../../transfers/redirectPage'

/** Opens the provider's page in its own window, because providers forbid other sites to show it in a frame. */
export function ProviderPage({ url }: { url: string }) {
  const { theme } = useTheme()
  const isBlocked = useBlockedUrl() !== undefined
  const open = () => void openRedirect(url, theme).catch(() => undefined)
  // Reads the current theme without making it a dependency of the effect. Otherwise a theme change
  // would close the window and open it again.
  const openFirst = useEffectEvent(open)
  useEffect(() => {
    if (url) openFirst()
    return () => void closeRedirect()
  }, [url])
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 }}>
      {isBlocked ? (
        <BlockedPageNotice />
      ) : (
        <>
          <Text align="center">Finish in the window that has opened, then come back.</Text>
          <Button title="Open it again" variant="link" rightIcon="external-link" onPress={open} />
        </>
      )}
    </View>
  )
}
