/**
 * Stops waiting for a finger after this time, because the browser doesn't report one that is lifted outside
 * the window.
 */
const MAX_TAP_MS = 10_000

/** The browser sends the click event shortly after the finger is lifted. */
const CLICK_DELAY_MS = 50

/** Browsers send `pointercancel` when a touch turns into scrolling. */
const TOUCH_END_EVENTS = ['pointerup', 'pointercancel']

/**
 * Returns a function that waits while a finger touches the page. Removing the page earlier would lose the
 * tap.
 */
export function watchTouches(page: Element): () => Promise<void> {
  let touchEnded = Promise.resolve()
  page.addEventListener('pointerdown', () => {
    touchEnded = new Promise(resolve => {
      setTimeout(resolve, MAX_TAP_MS)
      for (const end of TOUCH_END_EVENTS) {
        window.addEventListener(end, () => setTimeout(resolve, CLICK_DELAY_MS), { once: true })
      }
    })
  })
  return () => touchEnded
}
