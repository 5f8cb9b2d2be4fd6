import { useEffect, useState } from 'react'

/** Waiting longer would feel like a lost tap. */
const LONGEST_WAIT_MS = 300

/** Runs once the screen has come to rest, or after a short while when something never rests. */
export function afterInteractions(run: () => void): () => void {
  if (typeof requestIdleCallback === 'function') {
    const request = requestIdleCallback(run, { timeout: LONGEST_WAIT_MS })
    return () => cancelIdleCallback(request)
  }
  const timer = setTimeout(run, 0)
  return () => clearTimeout(timer)
}

/** True once the screen that asks has come to rest. */
export function useAfterInteractions(): boolean {
  const [isAtRest, setIsAtRest] = useState(false)
  useEffect(() => afterInteractions(() => setIsAtRest(true)), [])
  return isAtRest
}
