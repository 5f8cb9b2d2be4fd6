import { scheduleCalls } from '@quorvex/platform/scheduleCalls'
import { useMemo, useSyncExternalStore } from 'react'

/**
 * Calls `tick` at a regular interval. `tick` must read the clock instead of counting its calls, because there
 * are none in the background. Returns the function that stops it.
 */
export function callAtInterval(stepMs: number, tick: () => void): () => void {
  return scheduleCalls(now => now + stepMs, tick)
}

/** Returns how many units of time are left until a moment, rounded up. Returns 0 from that moment on. */
export function useTimeLeft(moment: number, unitMs: number): number {
  // Memoised, because a new countdown would read the clock at each render.
  const { subscribe, getSnapshot } = useMemo(() => countdownTo(moment, unitMs), [moment, unitMs])
  return useSyncExternalStore(subscribe, getSnapshot)
}

/**
 * A store for `useSyncExternalStore`. Its value only changes at a tick, because it must stay the same during
 * a render, and on slow phones that can take longer than a tenth of a second.
 */
function countdownTo(moment: number, unitMs: number) {
  const unitsLeft = () => Math.max(0, Math.ceil((moment - Date.now()) / unitMs))
  let left = unitsLeft()
  return {
    getSnapshot: () => left,
    subscribe: (listener: () => void) => {
      left = unitsLeft()
      if (left === 0) return () => undefined
      const stop = callAtInterval(unitMs, () => {
        left = unitsLeft()
        listener()
        if (left === 0) stop()
      })
      return stop
    },
  }
}
