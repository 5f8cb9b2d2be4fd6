import { type ReactNode, useRef } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { useKeepUncovered } from './uncoveredViews'

type UncoveredViewProps = { children: ReactNode; style?: StyleProp<ViewStyle> }

/** Keeps toasts from covering its children. For controls that the player needs next, such as the back button. */
export function UncoveredView({ children, style }: UncoveredViewProps) {
  const place = useRef<View>(null)
  useKeepUncovered(place)
  return (
    <View ref={place} style={style}>
      {children}
    </View>
  )
}
