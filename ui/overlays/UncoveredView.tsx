import { type ReactNode, useRef } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { useKeepUncovered } from './uncoveredViews'

type UncoveredViewProps = { children: ReactNode; style?: StyleProp<ViewStyle> }

/** Keeps toasts from covering its children. For controls that the player needs next, such as the back button. */
export function UncoveredView({ children, style }: UncoveredViewProps) {
  const view = useRef<View>(null)
  useKeepUncovered(view)
  return (
    <View ref={view} style={style}>
      {children}
    </View>
  )
}
