import { useSyncExternalStore } from 'react'
import { AccessibilityInfo } from 'react-native'
import { useReducedMotion } from 'react-native-reanimated'

export type Motion = {
  /** The device asks for less motion. */
  reduced: boolean
  /** How long an animation of this duration lasts: no time at all under reduced motion. */
  ms: (duration: number) => number
}

/** Screens change without a transition drawn by the platform. */
export const supportsViewTransitions = false

export function useMotion(): Motion {
  const reducedAtStart = useReducedMotion()
  const reduced = useSyncExternalStore(watchSetting, () => latestSetting ?? reducedAtStart)
  return reduced ? STILL : MOVING
}

/** The same two answers every time: an effect that depends on them runs only when they change. */
const MOVING: Motion = { reduced: false, ms: duration => duration }
const STILL: Motion = { reduced: true, ms: () => 0 }

/** Once it has changed: the engine reads it only at the start. */
let latestSetting: boolean | undefined

function watchSetting(onChange: () => void) {
  const listening = AccessibilityInfo.addEventListener('reduceMotionChanged', reduced => {
    latestSetting = reduced
    onChange()
  })
  return () => listening.remove()
}
