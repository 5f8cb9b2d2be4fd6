import type { View } from 'react-native'

/** Only browsers need this, because phones have no physical keyboard. */
export function listenToKeyboard(
  _element: View | null,
  _handleKey: (key: string) => boolean,
): (() => void) | undefined {
  return undefined
}
