/** Not every finger is heard of again: one may be lifted outside the window. */
const LONGEST_TAP_MS = 10_000

/** A tap counts a moment after the finger is lifted. */
const TAP_COUNTS_MS = 50

/** Whoever scrolls instead is heard of at the first move. */
const LIFTING = ['pointerup', 'pointercancel']

/** Gives the way to wait for a finger that is down: it has yet to tap what lies beneath it. */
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
