/** So long after a read the next one waits that small changes ask for, however many come. */
const REST_MS = 5_000

/** Does the work at once, and then once more for all that ask within the next seconds. */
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
