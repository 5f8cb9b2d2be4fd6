/*
 * Draws a card that fits the device's push permission, or nothing if there is no need for one. A
 * denied permission leads to the system settings, an undecided one to the permission request, and
 * an unsupported browser gets an explanation without a button.
 */
import { usePushPermission } from '@quorvex/frame/push'
import { openAppSettings } from '@quorvex/platform/appSettings'
import { Button, Card, Text, VStack } from '@quorvex/ui'
import type { StyleProp, ViewStyle } from 'react-native'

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

/** Tells the player if notifications are off on this device, and helps to turn them on. */
export function PushPermissionCard({ showUnsupported = false, style }: PushPermissionCardProps) {
  const { permission, ask } = usePushPermission()
  // Nothing is drawn while the permission is undefined, so the card doesn't appear before the
  // state is known. The early returns also leave only keys of TEXTS for the lookup below.
  if (permission === undefined || permission === 'granted') return null
  // Callers have to opt in to this case. The inbox doesn't, so the card stays hidden there in an
  // unsupported browser.
  if (permission === 'unsupported' && !showUnsupported) return null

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
          onPress={() => void ask()}
        />
      )}
    </Card>
  )
}
