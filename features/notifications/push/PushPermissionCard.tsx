import { getPermissionState, requestPermission, syncDevice } from '@quorvex/frame/push'
import { openAppSettings } from '@quorvex/platform/appSettings'
import type { PushPermissionState } from '@quorvex/platform/push'
import { Button, Card, Text, VStack } from '@quorvex/ui'
import { useEffect, useState } from 'react'
import { AppState, type StyleProp, type ViewStyle } from 'react-native'

const TEXTS = {
  denied: {
    title: 'Notifications are turned off for this device',
    text: 'Your device is blocking them. Open your system settings to allow them, then come back.',
  },
  undetermined: {
    title: 'Turn on notifications',
    text: 'Get told when an order fills or a position settles, without keeping the app open.',
  },
  unsupported: {
    title: 'Turn on notifications',
    text: 'This browser cannot show notifications. Add Quorvex to your home screen, or open it on your phone.',
  },
} as const

type PushPermissionCardProps = { showUnsupported?: boolean; style?: StyleProp<ViewStyle> }

/** Says when this device shows no notifications, and offers the way to allow them. */
export function PushPermissionCard({ showUnsupported = false, style }: PushPermissionCardProps) {
  const [permission, setPermission] = usePushPermission()
  if (permission === undefined || permission === 'granted') return null
  if (permission === 'unsupported' && !showUnsupported) return null

  const turnOn = async () => {
    const answer = await requestPermission()
    setPermission(answer)
    // The next start registers a device that could not be registered now.
    if (answer === 'granted') await syncDevice().catch(() => undefined)
  }
  const { title, text } = TEXTS[permission]
  return (
    <Card gap="md" style={style}>
      <VStack gap="xs">
        <Text variant="bodyMedium">{title}</Text>
        <Text variant="caption" color="textSecondary">
          {text}
        </Text>
      </VStack>
      {permission === 'denied' && openAppSettings && (
        <Button
          variant="secondary"
          title="Open settings"
          style={{ alignSelf: 'flex-start' }}
          onPress={() => void openAppSettings?.()}
        />
      )}
      {permission === 'undetermined' && (
        <Button
          variant="save"
          title="Turn on notifications"
          style={{ alignSelf: 'flex-start' }}
          onPress={() => void turnOn()}
        />
      )}
    </Card>
  )
}

/** Read again whenever the player comes back: from the system's settings, perhaps. */
function usePushPermission() {
  const [permission, setPermission] = useState<PushPermissionState>()
  useEffect(() => {
    let isGone = false
    const read = () =>
      getPermissionState().then(
        state => {
          if (!isGone) setPermission(state)
        },
        () => undefined,
      )
    void read()
    const subscription = AppState.addEventListener('change', state => {
      if (state === 'active') void read()
    })
    return () => {
      isGone = true
      subscription.remove()
    }
  }, [])
  return [permission, setPermission] as const
}
