import type { RefObject } from 'react'
import type { ScrollView } from 'react-native'

/** Does nothing, because phones have no mouse wheel. */
export function useHorizontalWheel(_scroller: RefObject<ScrollView | null>) {}
