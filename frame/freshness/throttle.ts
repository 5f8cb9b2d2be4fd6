/** The shortest time between two calls of a throttled function. */
const THROTTLE_MS = 5_000

/**
 * Throttles a function. The first call runs it at once. If more calls follow within the next seconds,
 * it runs once more for all of them.
 */
export function throttle(run: () => void): () => void {
  let isThrottled = false
  let isCallPending = false
  const call = () => {
    isCallPending = isThrottled
    if (isThrottled) return
    run()
    isThrottled = true
    setTimeout(() => {
      isThrottled = false
      if (isCallPending) call()
    }, THROTTLE_MS)
  }
  return call
}
