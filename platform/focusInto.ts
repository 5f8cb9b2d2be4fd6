import type { View } from 'react-native'

/** Screen readers on phones follow what appears by themselves. */
export function focusInto(_view: View | null): (() => void) | undefined {
  return undefined
}
