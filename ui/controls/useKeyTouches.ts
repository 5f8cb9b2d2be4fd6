import { useRef, useState } from 'react'
import type { GestureResponderEvent, NativeTouchEvent, View } from 'react-native'

type KeyTouches<Key> = {
  disabled: boolean
  /** More than one where fingers come down at the same moment. */
  onKeys: (keys: Key[]) => void
  /** The last finger has pressed no key after all: it was on its way elsewhere. */
  onTakeBack: () => void
}

/** A finger that is lifted farther from where it came down has drawn at the page. */
const LONGEST_WAY = 40

/**
 * Thumbs overlap: each types as it comes down, also while the other is still on its key. Of several fingers phones
 * tell only the view on which the first one is, so it has to be the one that holds all keys.
 */
export function useKeyTouches<Key>({ disabled, onKeys, onTakeBack }: KeyTouches<Key>) {
  const views = useRef(new Map<Key, View>())
  const last = useRef<NativeTouchEvent>(undefined)
  const [held, setHeld] = useState<Key[]>([])

  const keysAt = (touches: NativeTouchEvent[]) =>
    touches.flatMap(touch =>
      [...views.current].filter(([, view]) => isOn(view, touch)).map(([key]) => key),
    )
  return {
    held,
    place: (key: Key) => (view: View) => {
      views.current.set(key, view)
      return () => void views.current.delete(key)
    },
    area: {
      // A mouse presses the key itself.
      onStartShouldSetResponderCapture: ({ nativeEvent }: GestureResponderEvent) =>
        !disabled && !('type' in nativeEvent && nativeEvent.type === 'mousedown'),
      onResponderTerminationRequest: () => false,
      onResponderStart: ({ nativeEvent: { touches, changedTouches } }: GestureResponderEvent) => {
        last.current = changedTouches[0]
        setHeld(keysAt(touches))
        onKeys(keysAt(changedTouches))
      },
      onResponderEnd: (event: GestureResponderEvent) => {
        const { touches, changedTouches } = event.nativeEvent
        setHeld(keysAt(touches))
        if (changedTouches.some(touch => hasDrawn(touch, last.current))) onTakeBack()
        // Browsers would press the key once more.
        event.preventDefault()
      },
      // The system needs the finger for a gesture of its own, as for "Back".
      onResponderTerminate: onTakeBack,
    },
  }
}

function isOn(view: View, { pageX, pageY }: NativeTouchEvent): boolean {
  const { left, right, top, bottom } = view.getBoundingClientRect()
  return left <= pageX && pageX < right && top <= pageY && pageY < bottom
}

const hasDrawn = (touch: NativeTouchEvent, start?: NativeTouchEvent) =>
  touch.identifier === start?.identifier &&
  Math.hypot(touch.pageX - start.pageX, touch.pageY - start.pageY) > LONGEST_WAY
