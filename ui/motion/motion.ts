import { useSyncExternalStore } from 'react'
import { AccessibilityInfo } from 'react-native'
import { useReducedMotion } from 'react-native-reanimated'

export type Motion = {
  /** The device's setting for reduced motion. */
  reduced: boolean
  /** Returns how long an animation of this duration should take: 0 with reduced motion. */
  ms: (duration: number) => number
}

/** Whether the platform animates transitions between screens by itself. */
export const supportsViewTransitions = false

export function useMotion(): Motion {
  const reducedAtStart = useReducedMotion()
  const reduced = useSyncExternalStore(watchSetting, () => latestSetting ?? reducedAtStart)
  return reduced ? REDUCED_MOTION : FULL_MOTION
}

/** Constants, so that an effect that depends on the result of `useMotion` only runs when the setting changes. */
const FULL_MOTION: Motion = { reduced: false, ms: duration => duration }
const REDUCED_MOTION: Motion = { reduced: true, ms: () => 0 }

/** The setting after a change while the app runs. `useReducedMotion` only reads it when the app starts. */
let latestSetting: boolean | undefined

function watchSetting(onChange: () => void) {
  const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', reduced => {
    latestSetting = reduced
    onChange()
  })
  return () => subscription.remove()
}
