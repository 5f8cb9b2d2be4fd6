import type { ViewStyle } from 'react-native'

/** Style that keeps an element visible while the page next to it scrolls. Only browsers support this. */
export const stayInView: ViewStyle = {}
