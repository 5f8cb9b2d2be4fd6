import { View } from 'react-native'
import type { AboveKeyboardProps } from './AboveKeyboard'

/** A browser moves the focused field clear of its keyboard by itself. */
export function AboveKeyboard({ children, style }: AboveKeyboardProps) {
  return <View style={style}>{children}</View>
}
