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

/** The thumb under a finger, which confirms when it is let go at the end of its way. */
export function useSwipe({ onConfirm, onSwiping, loading, disabled }: SwipeOptions) {
  const { reduced } = useMotion()
  const reduceMotion = reduced ? ReduceMotion.Always : ReduceMotion.Never
  const springBack = { damping: 20, stiffness: 200, mass: 1, overshootClamping: true, reduceMotion }

  const startX = useSharedValue(0)
  const offset = useSharedValue(0)
  const travel = useSharedValue(1)
  // Set in the very step that decides to confirm. The state below follows a moment later, and a
  // second quick release in between would confirm again.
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
    // Up or down, the finger is scrolling past.
    .activeOffsetX(10)
    .failOffsetY([-15, 15])
    // The gesture's own translation leaves out the first steps, and the thumb would lag behind.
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
    /** How far the thumb has been drawn, and how far it can be. */
    offset,
    travel,
    isBusy,
    activate,
  }
}
