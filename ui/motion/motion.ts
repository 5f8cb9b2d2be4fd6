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
  // The engine reads the setting once, at start; a change since then reaches us below.
  const reducedAtStart = useReducedMotion()
  const reduced = useSyncExternalStore(watchSetting, () => latestSetting ?? reducedAtStart)
  return reduced ? STILL : MOVING
}

/** The same two answers every time: an effect that depends on them runs only when they change. */
const MOVING: Motion = { reduced: false, ms: duration => duration }
const STILL: Motion = { reduced: true, ms: () => 0 }

let latestSetting: boolean | undefined
let isListening = false
const watchers = new Set<() => void>()

function watchSetting(onChange: () => void): () => void {
  watchers.add(onChange)
  listenToDevice()
  return () => watchers.delete(onChange)
}

/** One listener serves every component and stays for good. */
function listenToDevice() {
  if (isListening) return
  isListening = true
  const remember = (reduced: boolean) => {
    latestSetting = reduced
    for (const tell of watchers) tell()
  }
  AccessibilityInfo.addEventListener('reduceMotionChanged', remember)
  // Unanswered, the setting at start holds.
  AccessibilityInfo.isReduceMotionEnabled().then(remember, () => {})
}
