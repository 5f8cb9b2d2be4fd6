import type { ReactNode } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import { KeyboardAvoidingView } from 'react-native-keyboard-controller'

export type AboveKeyboardProps = {
  children: ReactNode
  /** Additional space to keep free above the keyboard. */
  offset: number
  style?: StyleProp<ViewStyle>
}

/** A view that ends above the on-screen keyboard, so that the keyboard covers none of it. */
export function AboveKeyboard({ children, offset, style }: AboveKeyboardProps) {
  return (
    <KeyboardAvoidingView
      behavior="padding"
      automaticOffset
      keyboardVerticalOffset={offset}
      style={style}
    >
      {children}
    </KeyboardAvoidingView>
  )
}
