import { useEffect, useEffectEvent, useRef, useState } from 'react'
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

type SwipeOptions = {
  onConfirm: () => void
  /** Told when a finger comes down on it, and when it has left. */
  onSwiping?: (isSwiping: boolean) => void
  loading: boolean
  disabled: boolean
}

/** The share of the way from which a release confirms. */
const CONFIRM_SHARE = 0.85

/** Time to see what the operation came to, before the thumb goes back. */
const REARM_MS = 250

/** A swipe that confirms exactly once, and again only after the operation it started has ended. */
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

  const hasConfirmed = useRef(false)
  const [isConfirmed, setIsConfirmed] = useState(false)
  const isBusy = loading || isConfirmed

  const confirm = () => {
    if (hasConfirmed.current) return
    hasConfirmed.current = true
    setIsConfirmed(true)
    onConfirm()
  }

  const rearm = useEffectEvent(() => {
    hasConfirmed.current = false
    setIsConfirmed(false)
    isLocked.set(false)
    offset.set(withSpring(0, springBack))
  })
  useEffect(() => {
    if (loading || !hasConfirmed.current) return
    const rearming = setTimeout(rearm, REARM_MS)
    return () => clearTimeout(rearming)
  }, [loading])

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
    /** Confirms without a swipe, for keys and screen readers. */
    activate: () => {
      if (!disabled && !isBusy) confirm()
    },
  }
}
