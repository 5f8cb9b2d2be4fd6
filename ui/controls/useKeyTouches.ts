import { useRef, useState } from 'react'
import type { GestureResponderEvent, NativeTouchEvent, View } from 'react-native'

type KeyTouches<Key> = {
  disabled: boolean
  /** Receives several keys if several fingers come down at the same moment. */
  onKeys: (keys: Key[]) => void
  /** Called to undo the last key press, because it was the beginning of a swipe. */
  onUndo: () => void
}

/** A touch that ends farther away than this from where it began is a swipe, not a key press. */
const MAX_PRESS_MOVEMENT = 40

/**
 * Handles touches on a keypad, so that players can type fast with two thumbs: each key counts when its finger
 * comes down, even if the other finger is still on its key. While several fingers are down, phones only
 * report the view under the first one. So the view around all keys must handle the touches.
 */
export function useKeyTouches<Key>({ disabled, onKeys, onUndo }: KeyTouches<Key>) {
  const views = useRef(new Map<Key, View>())
  const lastTouch = useRef<NativeTouchEvent>(undefined)
  const [held, setHeld] = useState<Key[]>([])

  const keysAt = (touches: NativeTouchEvent[]) =>
    touches.flatMap(touch =>
      [...views.current].filter(([, view]) => isInside(view, touch)).map(([key]) => key),
    )
  return {
    held,
    keyRef: (key: Key) => (view: View) => {
      views.current.set(key, view)
      return () => void views.current.delete(key)
    },
    touchHandlers: {
      // Mouse clicks are handled by the keys themselves.
      onStartShouldSetResponderCapture: ({ nativeEvent }: GestureResponderEvent) =>
        !disabled && !('type' in nativeEvent && nativeEvent.type === 'mousedown'),
      onResponderTerminationRequest: () => false,
      onResponderStart: ({ nativeEvent: { touches, changedTouches } }: GestureResponderEvent) => {
        lastTouch.current = changedTouches[0]
        setHeld(keysAt(touches))
        onKeys(keysAt(changedTouches))
      },
      onResponderEnd: (event: GestureResponderEvent) => {
        const { touches, changedTouches } = event.nativeEvent
        setHeld(keysAt(touches))
        if (changedTouches.some(touch => isSwipe(touch, lastTouch.current))) onUndo()
        // Otherwise browsers also send a click, which would press the key again.
        event.preventDefault()
      },
      // The system takes over the touch, for example for its "Back" gesture.
      onResponderTerminate: onUndo,
    },
  }
}

function isInside(view: View, { pageX, pageY }: NativeTouchEvent): boolean {
  const { left, right, top, bottom } = view.getBoundingClientRect()
  return left <= pageX && pageX < right && top <= pageY && pageY < bottom
}

const isSwipe = (touch: NativeTouchEvent, start?: NativeTouchEvent) =>
  touch.identifier === start?.identifier &&
  Math.hypot(touch.pageX - start.pageX, touch.pageY - start.pageY) > MAX_PRESS_MOVEMENT
