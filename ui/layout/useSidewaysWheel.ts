import type { RefObject } from 'react'
import type { ScrollView } from 'react-native'

/** A phone has no wheel. */
export function useSidewaysWheel(_scroller: RefObject<ScrollView | null>) {}
