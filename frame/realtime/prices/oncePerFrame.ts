/** However often it is called, it runs once, at the next frame: more could not be seen. */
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
