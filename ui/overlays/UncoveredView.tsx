import { type ReactNode, useRef } from 'react'
import { View } from 'react-native'
import { useKeepClear } from './keepClear'

/** Holds what the player presses next, such as the way out of a page: no toast covers it. */
export function UncoveredView({ children }: { children: ReactNode }) {
  const place = useRef<View>(null)
  useKeepClear(place)
  return <View ref={place}>{children}</View>
}
