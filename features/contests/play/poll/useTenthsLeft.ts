import { useSyncExternalStore } from 'react'

const TENTH_MS = 100

/**
 * Tenths of a second until a deadline, and 0 from then on. It reads the clock and counts nothing, so
 * it is right after a minute in the background too.
 */
export function useTenthsLeft(deadline: number): number {
  return useSyncExternalStore(everyTenth, () =>
    Math.max(0, Math.ceil((deadline - Date.now()) / TENTH_MS)),
  )
}

function everyTenth(onChange: () => void) {
  const timer = setInterval(onChange, TENTH_MS)
  return () => clearInterval(timer)
}
