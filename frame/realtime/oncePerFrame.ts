/**
 * However often it is called, it runs once, at the next frame: more could not be seen. With a rest it
 * then waits that long before it runs again.
 */
export function oncePerFrame(run: () => void, restMs = 0): () => void {
  let isDue = false
  let restsUntil = 0

  const runAtNextFrame = () =>
    requestAnimationFrame(() => {
      isDue = false
      restsUntil = Date.now() + restMs
      run()
    })

  return () => {
    if (isDue) return
    isDue = true
    const rest = restsUntil - Date.now()
    if (rest > 0) setTimeout(runAtNextFrame, rest)
    else runAtNextFrame()
  }
}
