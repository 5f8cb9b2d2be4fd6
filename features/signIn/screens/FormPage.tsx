import {
  Card,
  KeyboardAvoider,
  layout,
  spacing,
  useBreakpoint,
  useTheme,
  VStack,
} from '@quorvex/ui'
import type { ReactNode } from 'react'
import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

/** As tall as most steps: a card that grew and shrank with each would hide where the button is. */
const CARD_MIN_HEIGHT = 560

/** A form with nothing beside it: all of a phone's screen, a card in the middle of a wider one. */
export function FormPage({ children }: { children: ReactNode }) {
  const { colors } = useTheme().theme
  const { top, bottom } = useSafeAreaInsets()
  const { prefersDialog } = useBreakpoint()
  return (
    <View role="main" style={{ flex: 1, paddingTop: top, backgroundColor: colors.background }}>
      <KeyboardAvoider contentStyle={{ paddingBottom: bottom }}>
        {prefersDialog ? (
          <Card
            elevated
            padding="2xl"
            style={{
              width: layout.contentNarrow,
              minHeight: CARD_MIN_HEIGHT,
              marginVertical: spacing['2xl'],
              alignSelf: 'center',
            }}
          >
            {children}
          </Card>
        ) : (
          <VStack padding="lg" flex={1}>
            {children}
          </VStack>
        )}
      </KeyboardAvoider>
    </View>
  )
}
