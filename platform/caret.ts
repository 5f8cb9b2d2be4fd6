import type { TextInput, TextInputChangeEvent } from 'react-native'

/**
 * Returns the caret's position after a change, and whether the forward Delete key made the change. Phones
 * have no such key.
 */
export function caretOf({ nativeEvent }: TextInputChangeEvent) {
  // React Native sends `selection`, but its types don't contain it.
  const { selection, text } = nativeEvent as { selection?: { end: number }; text: string }
  return { caret: selection?.end ?? text.length, isForwardDelete: false }
}

export function placeCaret(input: TextInput, _text: string, caret: number) {
  input.setSelection(caret, caret)
}
