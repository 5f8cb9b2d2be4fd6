import type { View } from 'react-native'

/** Keyboards are for browsers: on a phone there is nothing to hear. */
export function hearTypedKeys(
  _beside: View | null,
  _take: (key: string) => boolean,
): (() => void) | undefined {
  return undefined
}
