/**
 * Stops waiting for a finger after this time, because the browser doesn't report one that is lifted outside
 * the window.
 */
const LONGEST_TAP_MS = 10_000

/** The browser sends the click event shortly after the finger is lifted. */
const TAP_COUNTS_MS = 50

/** Browsers send `pointercancel` when a touch turns into scrolling. */
const LIFTING = ['pointerup', 'pointercancel']

/**
 * Returns a function that waits while a finger touches the page. Removing the page earlier would lose the
 * tap.
 */
export function watchFingers(page: Element): () => Promise<void> {
  let lifted = Promise.resolve()
  page.addEventListener('pointerdown', () => {
    lifted = new Promise(resolve => {
      setTimeout(resolve, LONGEST_TAP_MS)
      for (const end of LIFTING) {
        window.addEventListener(end, () => setTimeout(resolve, TAP_COUNTS_MS), { once: true })
      }
    })
  })
  return () => lifted
}
