import { Keyboard, type View } from 'react-native'

/** A field that takes no text any more would keep the keyboard, and never call it again. */
export function lockFields(_view: View | null): () => void {
  Keyboard.dismiss()
  return () => undefined
}
