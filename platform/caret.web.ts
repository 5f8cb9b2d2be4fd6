import type { TextInput, TextInputChangeEvent } from 'react-native'

export function caretOf({ target, nativeEvent }: TextInputChangeEvent) {
  const { selectionStart, value } = target as unknown as HTMLInputElement
  const { inputType = '' } = nativeEvent as unknown as InputEvent
  // Fields for addresses have a caret, too, but tell nobody.
  return { caret: selectionStart ?? value.length, isForward: inputType.endsWith('Forward') }
}

export function placeCaret(input: TextInput, text: string, caret: number) {
  const field = input as unknown as HTMLInputElement
  // React takes back what has no place there only afterwards, and would lose the caret again.
  if (field.value !== text) field.value = text
  field.setSelectionRange(caret, caret)
}
