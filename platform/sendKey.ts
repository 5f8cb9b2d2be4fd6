import type { TextInputKeyPressEvent } from 'react-native'

/** Whether a key has just sent what was written. On a phone's keyboard Enter begins a new line. */
export function takeSendKey(_event: TextInputKeyPressEvent): boolean {
  return false
}
