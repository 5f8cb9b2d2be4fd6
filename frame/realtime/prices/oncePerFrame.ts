/** Returns a function that runs `run` in the next frame, and only once for all calls until then. */
export function oncePerFrame(run: () => void): () => void {
  let isScheduled = false
  const runNow = () => {
    isScheduled = false
    run()
  }
  return () => {
    if (isScheduled) return
    isScheduled = true
    requestAnimationFrame(runNow)
  }
}
