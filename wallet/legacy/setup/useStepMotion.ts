/*
 * Moves the steps vertically with two shared values that are added in one transform: entry slides
 * a new step in, and drag follows the finger. A touch records its starting point, becomes a drag
 * once it is clearly vertical, and on release springs back and may report a step through onSwipe.
 * The hook doesn't change the index itself. It waits for a new one from the caller, which then
 * starts the entry animation.
 */
import { useMotion } from '@quorvex/ui'
import { useEffectEvent, useLayoutEffect, useRef } from 'react'
import { type GestureResponderEvent, useWindowDimensions } from 'react-native'
import { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated'
import { getContentOffset, getStepChange, isVerticalDrag, type SwipeDirections } from './swipe'

const ENTRY_SPRING = { mass: 1, stiffness: 320, damping: 34 }
const RETURN_SPRING = { mass: 1, stiffness: 375, damping: 31 }

type StepMotion = {
  index: number
  directions: SwipeDirections
  /** Whether the player can currently swipe between steps. */
  isSwipeable: boolean
  onSwipe: (steps: -1 | 1) => void
}

/** Slides new steps in from above or below, and lets the player swipe between steps. */
export function useStepMotion({ index, directions, isSwipeable, onSwipe }: StepMotion) {
  const { height } = useWindowDimensions()
  const { reduced } = useMotion()
  const drag = useSharedValue(0)
  const entry = useSharedValue(0)
  const shownIndex = useRef(index)
  const touch = useRef({ x: 0, y: 0, isDragging: false })

  const animateEntry = useEffectEvent(() => {
    if (!reduced) {
      // A higher index starts one window height below and a lower one the same distance above.
      // With a height of 800, going from step 1 to 2 starts at 800 and springs to 0.
      entry.set(index > shownIndex.current ? height : -height)
      entry.set(withSpring(0, ENTRY_SPRING))
    }
    shownIndex.current = index
  })
  // A layout effect, because the step would otherwise flash in its final position first.
  useLayoutEffect(() => {
    if (index !== shownIndex.current) animateEntry()
  }, [index])

  const release = () => {
    touch.current.isDragging = false
    drag.set(withSpring(0, RETURN_SPRING))
  }
  return {
    style: useAnimatedStyle(() => ({ transform: [{ translateY: drag.get() + entry.get() }] })),
    touches: {
      onTouchStart: (event: GestureResponderEvent) => {
        touch.current = { ...touchPosition(event), isDragging: false }
      },
      onTouchMove: (event: GestureResponderEvent) => {
        if (!isSwipeable) return
        const { x, y } = touchPosition(event)
        const [across, down] = [x - touch.current.x, y - touch.current.y]
        // Once a drag has begun it stays one until release, even if the finger then curves
        // sideways.
        touch.current.isDragging ||= isVerticalDrag(across, down)
        if (touch.current.isDragging) drag.set(getContentOffset(down, directions))
      },
      onTouchEnd: (event: GestureResponderEvent) => {
        if (!touch.current.isDragging) return
        release()
        // Release keeps the starting point, so the distance can still be measured here. With a
        // next step, 60 upwards has moved the content by -24 and gives 1.
        const steps = getStepChange(touchPosition(event).y - touch.current.y, directions)
        if (isSwipeable && steps !== 0) onSwipe(steps)
      },
      // The touch is cancelled when the content starts to scroll.
      onTouchCancel: release,
    },
  }
}

function touchPosition({ nativeEvent }: GestureResponderEvent) {
  // When the last finger lifts, touches is empty and the position comes from changedTouches.
  const { pageX: x, pageY: y } =
    nativeEvent.touches?.[0] ?? nativeEvent.changedTouches?.[0] ?? nativeEvent
  return { x, y }
}
