/** Leaves the page after all. */
export type Leave = () => void

/** On a phone the router alone takes pages away, and can be held back. */
export const unsaved = {
  /**
   * Keeps the browser on its page: before a reload or the end of the tab it asks by itself, before its
   * "Back" `ask` does. Returns the way to let go.
   */
  guard(_ask: (leave: Leave) => void): () => void {
    return () => undefined
  },
}
