import { announce } from '@quorvex/platform/announce'
import { isSecondPress } from '@quorvex/platform/PressGuard'
import { SOON_MS } from '@quorvex/platform/pressPlace'
import { useEffect, useEffectEvent, useRef } from 'react'
import type { GestureResponderEvent, PressableProps } from 'react-native'

/**
 * For buttons, which do something once: of two quick presses they take the first. That holds all the more
 * when the first has made another button of them.
 */
export function usePressOnce(
  onPress: PressableProps['onPress'],
  title: string,
  isDisabled: boolean,
) {
  /** The press that was taken a moment ago. */
  const taken = useRef<{ title: string }>(undefined)
  // Readers tell nobody that the control they are at is called something else now: the next press may pay.
  const isNext = useEffectEvent(() => !isDisabled && taken.current && taken.current.title !== title)
  useEffect(() => {
    if (isNext()) announce(title, 'polite')
  }, [title])
  return (event: GestureResponderEvent) => {
    const press = event?.nativeEvent as { detail?: number; touches?: unknown } | undefined
    const before = taken.current
    // Browsers count the clicks of a pointer by themselves, and know better.
    const isRepeated = before && (press?.detail !== 1 || before.title !== title)
    if (isRepeated && isSecondPress(press)) return
    const now = { title }
    taken.current = now
    onPress?.(event)
    setTimeout(() => {
      if (taken.current === now) taken.current = undefined
    }, SOON_MS)
  }
}
