import { useEffect, useState } from 'react'

/** A longer wait would feel like a lost tap. */
const MAX_WAIT_MS = 300

/**
 * Runs the function as soon as the app is idle, or after a short while at the latest.
 * Returns a function that cancels it.
 */
export function afterInteractions(run: () => void): () => void {
  if (typeof requestIdleCallback === 'function') {
    const request = requestIdleCallback(run, { timeout: MAX_WAIT_MS })
    return () => cancelIdleCallback(request)
  }
  const timer = setTimeout(run, 0)
  return () => clearTimeout(timer)
}

/** Returns true once the app has been idle since the component was mounted. */
export function useAfterInteractions(): boolean {
  const [isIdle, setIsIdle] = useState(false)
  useEffect(() => afterInteractions(() => setIsIdle(true)), [])
  return isIdle
}
