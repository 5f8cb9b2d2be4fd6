import { type ReactNode, useRef } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { useKeepClear } from './keepClear'

type UncoveredViewProps = { children: ReactNode; style?: StyleProp<ViewStyle> }

/** Holds what the player presses next, such as the way out of a page: no toast covers it. */
export function UncoveredView({ children, style }: UncoveredViewProps) {
  const place = useRef<View>(null)
  useKeepClear(place)
  return (
    <View ref={place} style={style}>
      {children}
    </View>
  )
}
