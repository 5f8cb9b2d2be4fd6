import type { TextInputKeyPressEvent } from 'react-native'

/**
 * Whether a key has just sent what was written: Enter alone, on a real keyboard, and not to end a word. Held
 * down it sends nothing more, and writes nothing either.
 */
export function takeSendKey(event: TextInputKeyPressEvent): boolean {
  const { nativeEvent } = event
  if (!(nativeEvent instanceof KeyboardEvent)) return false
  const { key, shiftKey, isComposing, repeat } = nativeEvent
  if (key !== 'Enter' || shiftKey || isComposing) return false
  if (!matchMedia('(pointer: fine)').matches) return false
  event.preventDefault()
  return !repeat
}
