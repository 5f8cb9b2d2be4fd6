import type { TextInputKeyPressEvent } from 'react-native'

/** Whether a key sends what was written. On a phone's keyboard Enter begins a new line. */
export function isSendKey(_event: TextInputKeyPressEvent): boolean {
  return false
}
