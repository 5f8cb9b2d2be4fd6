import { Text, useTheme } from '@quorvex/ui'
import { Modal, Pressable, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { ProviderPage } from './ProviderPage'

type RedirectWebViewProps = {
  url: string
  visible: boolean
  title?: string
  /** Shown below the page, to say what the app is doing. */
  subtitle?: string
  /** Called when the player presses "Cancel". The caller then has to hide the page. */
  onCancel: () => void
}

/** Shows a payment provider's page above the app. The app learns the result by polling the payment. */
export function RedirectWebView({ url, visible, title, subtitle, onCancel }: RedirectWebViewProps) {
  const { colors } = useTheme().theme
  const insets = useSafeAreaInsets()
  if (!url) return null
  return (
    <Modal
      aria-label={title || 'Complete Transaction'}
      visible={visible}
      animationType="slide"
      presentationStyle="pageSheet"
      onRequestClose={onCancel}
    >
      <View
        style={{
          flex: 1,
          paddingTop: insets.top,
          paddingBottom: insets.bottom,
          backgroundColor: colors.surface,
        }}
      >
        <View
          style={{
            flexDirection: 'row',
            alignItems: 'center',
            gap: 16,
            padding: 16,
            borderBottomWidth: 1,
            borderColor: colors.border,
          }}
        >
          <Text variant="bodyMedium" role="heading" aria-level={2} style={{ flex: 1 }}>
            {title || 'Complete Transaction'}
          </Text>
          <Pressable role="button" onPress={onCancel} style={{ padding: 8, margin: -8 }}>
            <Text variant="bodyMedium" color="link">
              Cancel
            </Text>
          </Pressable>
        </View>
        <ProviderPage url={url} />
        {subtitle && (
          <View style={{ padding: 16, borderTopWidth: 1, borderColor: colors.border }}>
            <Text variant="caption" color="textSecondary" align="center">
              {subtitle}
            </Text>
          </View>
        )}
      </View>
    </Modal>
  )
}
