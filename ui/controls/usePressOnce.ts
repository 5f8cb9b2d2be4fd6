import { announce } from '@quorvex/platform/announce'
import { isSecondPress } from '@quorvex/platform/PressGuard'
import { useEffect, useEffectEvent, useRef } from 'react'
import type { GestureResponderEvent, PressableProps } from 'react-native'

/** A question that a press has made of its button is read out by then. */
const HEARD_MS = 1000

/**
 * For buttons, which do something once: of two quick presses they take the first. That holds all the more, and for
 * repeatable ones as well, when the first has made another button of them.
 */
export function usePressOnce(
  onPress: PressableProps['onPress'],
  title: string,
  isDisabled: boolean,
  repeatable = false,
) {
  /** The press that was taken a moment ago. */
  const taken = useRef<{ title: string }>(undefined)
  const take = (press: { title: string }) => {
    taken.current = press
    setTimeout(() => {
      if (taken.current === press) taken.current = undefined
    }, HEARD_MS)
  }
  // Readers tell nobody that the control they are at is called something else now: the next press may pay.
  const isNext = useEffectEvent(() => !isDisabled && taken.current && taken.current.title !== title)
  useEffect(() => {
    if (isNext()) announce(title, 'polite')
  }, [title])
  return (event: GestureResponderEvent) => {
    const press = event?.nativeEvent as { detail?: number; touches?: unknown } | undefined
    const before = taken.current
    const isOther = before !== undefined && before.title !== title
    const isByKey = press && !press.detail && !press.touches
    // The last press has made another button of this one, as of "Accept" one that asks for money. A key cuts short
    // what is being read of that: it is read again, and until then no key presses it.
    if (isOther && isByKey) {
      announce(title, 'polite')
      return take({ ...before })
    }
    // Browsers count the clicks of a pointer by themselves, and know better.
    const isCounted = repeatable || press?.detail === 1
    const isRepeated = before && (!isCounted || isOther)
    if (isRepeated && isSecondPress(press)) return
    take({ title })
    onPress?.(event)
  }
}
