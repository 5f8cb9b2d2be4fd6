import type { RefObject } from 'react'
import type { View } from 'react-native'

/** Whether any part of a view is in the viewport. Always true on phones, which can't tell. */
export function useIsInViewport(_view: RefObject<View | null>): boolean {
  return true
}
