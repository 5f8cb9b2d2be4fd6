import { ScrollView, View } from 'react-native'

/** What long lists need of the library: they ask for all of it, and the first page would load it with them. */
export { I18nManager, PixelRatio, Platform, RefreshControl, ScrollView, View } from 'react-native'

/** Only headers that stay in sight are animated, and no list has them. */
export const Animated = {
  ScrollView,
  View,
  Value: class {},
  createAnimatedComponent: <Component,>(component: Component) => component,
}
