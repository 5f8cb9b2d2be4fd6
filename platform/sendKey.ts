import type { TextInputKeyPressEvent } from 'react-native'

/** Whether a key press sends the message. Not on phones: there, Enter starts a new line. */
export function handleSendKey(_event: TextInputKeyPressEvent): boolean {
  return false
}
