import type { View } from 'react-native'

/** Only browsers need this, because phones have no physical keyboard. */
export function hearTypedKeys(
  _beside: View | null,
  _take: (key: string) => boolean,
): (() => void) | undefined {
  return undefined
}
