/**
 * However often it is called, it runs once, at the next frame: more could not be seen. With a rest it
 * then waits that long before it runs again.
 */
export function oncePerFrame(run: () => void, restMs = 0): () => void {
  let isDue = false
  let isResting = false

  const runAtNextFrame = () =>
    requestAnimationFrame(() => {
      isDue = false
      run()
      if (restMs > 0) rest()
    })

  const rest = () => {
    isResting = true
    setTimeout(() => {
      isResting = false
      if (isDue) runAtNextFrame()
    }, restMs)
  }

  return () => {
    if (isDue) return
    isDue = true
    if (!isResting) runAtNextFrame()
  }
}
