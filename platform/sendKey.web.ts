import type { TextInputKeyPressEvent } from 'react-native'

/** Whether a key sends what was written: Enter alone, on a real keyboard, and not to end a word. */
export function isSendKey({ nativeEvent }: TextInputKeyPressEvent): boolean {
  if (!(nativeEvent instanceof KeyboardEvent)) return false
  const { key, shiftKey, isComposing } = nativeEvent
  return key === 'Enter' && !shiftKey && !isComposing && matchMedia('(pointer: fine)').matches
}
