import type { ViewStyle } from 'react-native'

/** For what should stay in sight while the page beside it scrolls. Only browsers can do that. */
export const stayInView: ViewStyle = {}
