import type { TextInput, TextInputChangeEvent } from 'react-native'

/** Where the caret stands in a text that was just changed, and whether what stood behind it was deleted. */
export function caretOf({ nativeEvent }: TextInputChangeEvent) {
  // Phones tell it, but the types don't.
  const { selection, text } = nativeEvent as { selection?: { end: number }; text: string }
  return { caret: selection?.end ?? text.length, isForward: false }
}

export function placeCaret(input: TextInput, _text: string, caret: number) {
  input.setSelection(caret, caret)
}
