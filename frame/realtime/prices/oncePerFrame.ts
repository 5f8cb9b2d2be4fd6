/** Returns a function that runs `run` in the next frame, and only once for all calls until then. */
export function oncePerFrame(run: () => void): () => void {
  let isDue = false
  const runNow = () => {
    isDue = false
    run()
  }
  return () => {
    if (isDue) return
    isDue = true
    requestAnimationFrame(runNow)
  }
}
