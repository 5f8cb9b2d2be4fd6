import type { TextInputKeyPressEvent } from 'react-native'

/**
 * Whether a key press sends the message. That is Enter without Shift on a physical keyboard, unless it
 * confirms a word in an input method. Held down, the key sends the message only once, and adds no lines.
 */
export function handleSendKey(event: TextInputKeyPressEvent): boolean {
  const { nativeEvent } = event
  if (!(nativeEvent instanceof KeyboardEvent)) return false
  const { key, shiftKey, isComposing, repeat } = nativeEvent
  if (key !== 'Enter' || shiftKey || isComposing) return false
  if (!matchMedia('(pointer: fine)').matches) return false
  event.preventDefault()
  return !repeat
}
