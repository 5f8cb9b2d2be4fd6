let takeBack: (() => boolean) | undefined
/** Waits for a step back that the app itself has made. */
let goOn: (() => void) | undefined

/** Hears of every other step before the router does. */
let hearFirst: ((event: Event) => void) | undefined

/** Lets one listener take a step of the browser away from the router. Without one, all go through. */
export function beforeRouter(listener: typeof hearFirst) {
  hearFirst = listener
}

export const historyEntry = {
  begin() {
    // Whoever reloads such a page finds the one that it belongs to.
    if (window.history.state?.isWithinPage) window.history.back()
    // Browsers tell in the order in which they were asked: the router and the sheets come later.
    window.addEventListener('popstate', hear)
  },

  add(leave: () => boolean) {
    takeBack = leave
    // The router knows its own entries by their state: to it, this one is the page's.
    window.history.pushState({ ...window.history.state, isWithinPage: true }, '')
  },

  remove(then: () => void = () => undefined) {
    if (!takeBack) return then()
    takeBack = undefined
    goOn = then
    window.history.back()
  },

  forget() {
    takeBack = undefined
  },
}

function hear(event: Event) {
  if (goOn) {
    // To a sheet this would look like the player's own "Back", which closes it.
    event.stopImmediatePropagation()
    const then = goOn
    goOn = undefined
    then()
  } else if (takeBack?.()) {
    takeBack = undefined
  } else {
    hearFirst?.(event)
  }
}
