import type { RefObject } from 'react'
import type { View } from 'react-native'

/** Whether any of a view is on the screen. A phone doesn't tell. */
export function useIsSeen(_view: RefObject<View | null>): boolean {
  return true
}
