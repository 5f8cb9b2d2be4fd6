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
  // The height of most steps. Without it, the card would resize from step to step, and its button would move.
  minHeight: 560,
  marginVertical: spacing['2xl'],
  alignSelf: 'center',
  borderRadius: radius.lg,
} as const

/**
 * A page for a form alone: full-screen on a phone, a centred card on a wider screen. Both layouts use the
 * same components, so that rotating the phone doesn't remount the form and lose what was typed.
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
