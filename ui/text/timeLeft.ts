import { wakeAt } from '@quorvex/platform/alarm'
import { useMemo, useSyncExternalStore } from 'react'

/** Whoever is called reads the time, and counts no calls: in the background there are none. Gives the way to stop. */
export function onEachTick(stepMs: number, tick: () => void): () => void {
  return wakeAt(now => now + stepMs, tick)
}

/** How many units of time are left until a moment, the begun one too: 0 from then on. */
export function useTimeLeft(moment: number, unitMs: number): number {
  // One countdown for as long as the moment stays: a new one would read the clock at each drawing.
  const { follow, tell } = useMemo(() => countdownTo(moment, unitMs), [moment, unitMs])
  return useSyncExternalStore(follow, tell)
}

/**
 * What it tells changes at a tick only. While a page is drawn it must stay the same, and a slow phone takes
 * longer than a tenth of a second for that.
 */
function countdownTo(moment: number, unitMs: number) {
  const unitsLeft = () => Math.max(0, Math.ceil((moment - Date.now()) / unitMs))
  let left = unitsLeft()
  return {
    tell: () => left,
    follow: (redraw: () => void) => {
      left = unitsLeft()
      if (left === 0) return () => undefined
      const stop = onEachTick(unitMs, () => {
        left = unitsLeft()
        redraw()
        if (left === 0) stop()
      })
      return stop
    },
  }
}
