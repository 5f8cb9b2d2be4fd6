import type { ReactNode } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import { KeyboardAvoidingView } from 'react-native-keyboard-controller'

export type AboveKeyboardProps = {
  children: ReactNode
  /** Further room to keep free above the keyboard. */
  offset: number
  style?: StyleProp<ViewStyle>
}

/** Ends where the on-screen keyboard begins. */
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
