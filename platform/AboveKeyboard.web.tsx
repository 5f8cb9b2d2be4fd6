import { View } from 'react-native'
import type { AboveKeyboardProps } from './AboveKeyboard'

/** Browsers need nothing here: they scroll the focused field out from under the on-screen keyboard. */
export function AboveKeyboard({ children, style }: AboveKeyboardProps) {
  return <View style={style}>{children}</View>
}
