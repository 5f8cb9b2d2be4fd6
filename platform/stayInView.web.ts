/*
 * Holds an element 24 pixels from the top; `ViewStyle` has no `sticky`, hence the cast.
 */
import type { ViewStyle } from 'react-native'

export const stayInView = { position: 'sticky', top: 24 } as unknown as ViewStyle
