import { Keyboard, type View } from 'react-native'

/**
 * Closes the on-screen keyboard. A field that becomes read-only would keep it open, and couldn't open it
 * again later.
 */
export function lockFields(_view: View | null): () => void {
  Keyboard.dismiss()
  return () => undefined
}
