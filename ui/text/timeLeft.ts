import { useSyncExternalStore } from 'react'
import { AppState } from 'react-native'

/**
 * Calls at each step of a clock, and as soon as the app is in front again: in the background its timers
 * stand. So whoever is called reads the time, and counts no calls. Returns the way to stop.
 */
export function onEachTick(stepMs: number, tick: () => void): () => void {
  const timer = setInterval(tick, stepMs)
  const returning = AppState.addEventListener('change', state => {
    if (state === 'active') tick()
  })
  return () => {
    clearInterval(timer)
    returning.remove()
  }
}

/** How many units of time are left until a moment, the begun one too: 0 from then on. */
export function useTimeLeft(moment: number, unitMs: number): number {
  const unitsLeft = () => Math.max(0, Math.ceil((moment - Date.now()) / unitMs))
  return useSyncExternalStore(redraw => countDown(unitsLeft, unitMs, redraw), unitsLeft)
}

function countDown(unitsLeft: () => number, unitMs: number, redraw: () => void) {
  if (unitsLeft() === 0) return () => undefined
  const stop = onEachTick(unitMs, () => {
    redraw()
    if (unitsLeft() === 0) stop()
  })
  return stop
}
