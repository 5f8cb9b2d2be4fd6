import { Button, Text, useTheme } from '@quorvex/ui'
import { useEffect, useEffectEvent } from 'react'
import { View } from 'react-native'
import { closeRedirect, openRedirect } from '../../transfers/redirectPage'

/** Providers let no site show them in a frame: in a browser their page has a window of its own. */
export function ProviderPage({ url }: { url: string }) {
  const { theme } = useTheme()
  const open = () => openRedirect(url, theme).catch(() => undefined)
  const openFirst = useEffectEvent(open)
  useEffect(() => {
    if (url) void openFirst()
    return () => void closeRedirect()
  }, [url])
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 }}>
      <Text align="center">Finish in the window that has opened, then come back.</Text>
      <Button
        title="Open the page"
        variant="link"
        rightIcon="external-link"
        onPress={() => void open()}
      />
    </View>
  )
}
