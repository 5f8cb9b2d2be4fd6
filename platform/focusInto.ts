import type { View } from 'react-native'

/** Only browsers need this. On phones, screen readers move to new content by themselves. */
export function focusInto(_view: View | null): (() => void) | undefined {
  return undefined
}
