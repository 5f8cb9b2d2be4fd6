import { announce } from '@quorvex/platform/announce'
import { isSecondPress } from '@quorvex/platform/PressGuard'
import { useEffect, useEffectEvent, useRef } from 'react'
import type { GestureResponderEvent, PressableProps } from 'react-native'

/**
 * How long a press is remembered. If the press has changed the button's title, a screen reader
 * has read out the new one by then.
 */
const READ_ALOUD_MS = 1000

/**
 * Makes a button ignore the second of two quick presses. Repeatable buttons accept it, unless
 * the first press has changed the title: the button then does something else, which the
 * player may not have noticed yet.
 */
export function usePressOnce(
  onPress: PressableProps['onPress'],
  title: string,
  isDisabled: boolean,
  repeatable = false,
) {
  /** The last press. Cleared after `READ_ALOUD_MS`. */
  const lastPress = useRef<{ title: string }>(undefined)
  const rememberPress = (press: { title: string }) => {
    lastPress.current = press
    setTimeout(() => {
      if (lastPress.current === press) lastPress.current = undefined
    }, READ_ALOUD_MS)
  }
  // Screen readers don't announce it when the focused button gets a new title. The app has to, because
  // the next press may spend money.
  const hasNewTitle = useEffectEvent(
    () => !isDisabled && lastPress.current && lastPress.current.title !== title,
  )
  useEffect(() => {
    if (hasNewTitle()) announce(title, 'polite')
  }, [title])
  return (event: GestureResponderEvent) => {
    const press = event?.nativeEvent as { detail?: number; touches?: unknown } | undefined
    const previous = lastPress.current
    const hasTitleChanged = previous !== undefined && previous.title !== title
    const isByKey = press && !press.detail && !press.touches
    // The last press has changed what the button does, for example from "Accept" to a payment. This key
    // press comes while the screen reader is still reading the new title, and interrupts it. So announce
    // the title again, and ignore keys until it has been read.
    if (hasTitleChanged && isByKey) {
      announce(title, 'polite')
      return rememberPress({ ...previous })
    }
    // Browsers count quick clicks in `detail`. If that is 1, this click isn't the second of a double click.
    const isSeparatePress = repeatable || press?.detail === 1
    const mayBeDoublePress = previous && (!isSeparatePress || hasTitleChanged)
    if (mayBeDoublePress && isSecondPress(press)) return
    rememberPress({ title })
    onPress?.(event)
  }
}
