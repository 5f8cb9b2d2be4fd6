import { isSecondPress } from '@quorvex/platform/PressGuard'
import { useRef } from 'react'
import type { GestureResponderEvent, PressableProps } from 'react-native'

/**
 * For buttons, which do something once: of two quick presses they take the first. That holds all the more
 * when the first has made another button of them.
 */
export function usePressOnce(onPress: PressableProps['onPress'], title: string) {
  const pressedAs = useRef<string>(undefined)
  return (event: GestureResponderEvent) => {
    const press = event?.nativeEvent as { detail?: number } | undefined
    const isAnother = pressedAs.current !== undefined && pressedAs.current !== title
    // Browsers count the clicks of a pointer by themselves, and know better.
    const isRepeated = press?.detail !== 1 || isAnother
    if (isSecondPress(press) && isRepeated) return
    pressedAs.current = title
    onPress?.(event)
  }
}
