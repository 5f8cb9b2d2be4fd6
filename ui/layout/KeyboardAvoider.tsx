import { AboveKeyboard } from '@quorvex/platform/AboveKeyboard'
import type { ReactNode } from 'react'
import { ScrollView, type StyleProp, type ViewStyle } from 'react-native'
import { spacing } from '../theme/tokens'

type KeyboardAvoiderProps = {
  children?: ReactNode
  /** The vertical alignment of content that is shorter than the screen. */
  justify?: ViewStyle['justifyContent']
  /** Extra space to keep free above the on-screen keyboard. */
  offset?: number
  contentStyle?: StyleProp<ViewStyle>
  style?: StyleProp<ViewStyle>
}

/** The scrolling body of a form. The on-screen keyboard doesn't cover it. */
export function KeyboardAvoider({
  children,
  justify = 'center',
  offset = 0,
  contentStyle,
  style,
}: KeyboardAvoiderProps) {
  return (
    <AboveKeyboard offset={offset} style={[{ flex: 1 }, style]}>
      <ScrollView
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[
          { flexGrow: 1, justifyContent: justify, paddingBottom: spacing.xl },
          contentStyle,
        ]}
      >
        {children}
      </ScrollView>
    </AboveKeyboard>
  )
}
