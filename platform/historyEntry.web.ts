let takeBack: (() => boolean) | undefined

export const historyEntry = {
  add(leave: () => boolean) {
    takeBack = leave
    // The router knows its own entries by their state: to it, this one is the page's.
    window.history.pushState({ ...window.history.state, isWithinPage: true }, '')
    // Ahead of the router, which brings the page beneath back to the front.
    window.addEventListener('popstate', hear, { capture: true })
  },

  remove(then?: () => void) {
    if (!takeBack) return then?.()
    historyEntry.forget()
    const goOn = (event: Event) => {
      // It isn't the player who goes back: no sheet has lost its place.
      event.stopImmediatePropagation()
      then?.()
    }
    window.addEventListener('popstate', goOn, { capture: true, once: true })
    window.history.back()
  },

  forget() {
    takeBack = undefined
    window.removeEventListener('popstate', hear, { capture: true })
  },

  removeOld() {
    if (window.history.state?.isWithinPage) window.history.back()
  },
}

function hear() {
  if (takeBack?.()) historyEntry.forget()
}
