import type { TextInput, TextInputChangeEvent } from 'react-native'

export function caretOf({ target, nativeEvent }: TextInputChangeEvent) {
  const { selectionStart, value } = target as unknown as HTMLInputElement
  const { inputType = '' } = nativeEvent as unknown as InputEvent
  // `selectionStart` is null in e-mail fields.
  return { caret: selectionStart ?? value.length, isForwardDelete: inputType.endsWith('Forward') }
}

export function placeCaret(input: TextInput, text: string, caret: number) {
  const field = input as unknown as HTMLInputElement
  // React would only correct the field's value after this, which would move the caret again.
  if (field.value !== text) field.value = text
  field.setSelectionRange(caret, caret)
}
