import {
  elevation,
  KeyboardAvoider,
  layout,
  radius,
  spacing,
  useBreakpoint,
  useTheme,
  VStack,
} from '@quorvex/ui'
import type { ReactNode } from 'react'
import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

const CARD = {
  width: layout.contentNarrow,
  // As tall as most steps: a card that grew and shrank with each would hide where the button is.
  minHeight: 560,
  marginVertical: spacing['2xl'],
  alignSelf: 'center',
  borderRadius: radius.lg,
} as const

/**
 * A form with nothing beside it: all of a phone's screen, a card in the middle of a wider one. The same views
 * make both, or turning the phone would begin the form anew.
 */
export function FormPage({ children }: { children: ReactNode }) {
  const { theme } = useTheme()
  const { top, bottom } = useSafeAreaInsets()
  const { prefersDialog } = useBreakpoint()
  return (
    <View
      role="main"
      style={{ flex: 1, paddingTop: top, backgroundColor: theme.colors.background }}
    >
      <KeyboardAvoider contentStyle={{ paddingBottom: bottom }}>
        <VStack
          padding={prefersDialog ? '2xl' : 'lg'}
          gap={prefersDialog ? 'none' : 'md'}
          style={prefersDialog ? [elevation(theme, 1), CARD] : { flex: 1 }}
        >
          {children}
        </VStack>
      </KeyboardAvoider>
    </View>
  )
}
