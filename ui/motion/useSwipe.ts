import { Gesture } from 'react-native-gesture-handler'
import {
  clamp,
  ReduceMotion,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'
import { useMotion } from './motion'
import { CONFIRM_SHARE, type SwipeOptions, useConfirmOnce } from './useConfirmOnce'

/** The gesture that drags the thumb, and confirms when the thumb is released near the end of the track. */
export function useSwipe({ onConfirm, onSwiping, loading, disabled }: SwipeOptions) {
  const { reduced } = useMotion()
  const reduceMotion = reduced ? ReduceMotion.Always : ReduceMotion.Never
  const springBack = { damping: 20, stiffness: 200, mass: 1, overshootClamping: true, reduceMotion }

  const startX = useSharedValue(0)
  const offset = useSharedValue(0)
  const travel = useSharedValue(1)
  // Set at the moment of the release that confirms. React state changes a little later, and a second quick
  // release in between would confirm again.
  const isLocked = useSharedValue(false)

  const { isBusy, confirm, activate } = useConfirmOnce({
    onConfirm,
    loading,
    disabled,
    onRearm: () => {
      isLocked.set(false)
      offset.set(withSpring(0, springBack))
    },
  })

  const gesture = Gesture.Pan()
    .enabled(!disabled && !isBusy)
    // When the finger moves up or down, it scrolls the page.
    .activeOffsetX(10)
    .failOffsetY([-15, 15])
    // Measure from the point where the finger came down. The gesture's own translation only starts after the
    // first 10 pixels, so the thumb would lag behind the finger.
    .onBegin(({ absoluteX }) => {
      startX.set(absoluteX)
      if (onSwiping) scheduleOnRN(onSwiping, true)
    })
    .onUpdate(({ absoluteX }) => {
      if (!isLocked.get()) offset.set(clamp(absoluteX - startX.get(), 0, travel.get()))
    })
    .onEnd((_event, isReleased) => {
      if (isLocked.get()) return
      if (isReleased && offset.get() >= CONFIRM_SHARE * travel.get()) {
        isLocked.set(true)
        offset.set(withTiming(travel.get(), { duration: 120, reduceMotion }))
        scheduleOnRN(confirm)
      } else {
        offset.set(withSpring(0, springBack))
      }
    })
    .onFinalize(() => {
      if (onSwiping) scheduleOnRN(onSwiping, false)
    })

  return {
    gesture,
    /** How far the thumb has been dragged, and how far it can be. */
    offset,
    travel,
    isBusy,
    activate,
  }
}
