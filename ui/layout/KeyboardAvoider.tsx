import { AboveKeyboard } from '@quorvex/platform/AboveKeyboard'
import type { ReactNode } from 'react'
import { ScrollView, type StyleProp, type ViewStyle } from 'react-native'
import { spacing } from '../theme/tokens'

type KeyboardAvoiderProps = {
  children?: ReactNode
  /** Where the content stands while it is shorter than the screen. */
  justify?: ViewStyle['justifyContent']
  /** Further room to keep free above the on-screen keyboard. */
  offset?: number
  contentStyle?: StyleProp<ViewStyle>
  style?: StyleProp<ViewStyle>
}

/** The scrolling body of a form: its fields and buttons stay clear of the on-screen keyboard. */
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
