/** The shortest time between two calls of a throttled function. */
const REST_MS = 5_000

/**
 * Throttles a function. The first call runs it at once. If more calls follow within the next seconds,
 * it runs once more for all of them.
 */
export function nowAndThen(work: () => void): () => void {
  let isResting = false
  let isWanted = false
  const ask = () => {
    isWanted = isResting
    if (isResting) return
    work()
    isResting = true
    setTimeout(() => {
      isResting = false
      if (isWanted) ask()
    }, REST_MS)
  }
  return ask
}
