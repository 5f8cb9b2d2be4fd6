type Manner = 'polite' | 'assertive'

type News = { words: string; manner: Manner; place?: Element }

/**
 * The delay before an announcement. By then, related changes are complete, and new live regions are in the
 * page.
 */
const TOLD_AFTER_MS = 100
/**
 * When to remove an announced text. By then it has been read, and screen reader users who go through the page
 * shouldn't find it there a second time.
 */
const GONE_AFTER_MS = 10_000
const PRESSES = ['keydown', 'click']

const places = new WeakMap<Element, Record<Manner, ShadowRoot>>()

/**
 * Returns the live regions of a modal dialog or of the page's body, and adds them at the first call. Screen
 * readers only announce changes of a live region that existed before, and ignore the page behind a modal
 * dialog. So the page and each dialog need their own regions from the start.
 */
export function placesForNews(window: Element) {
  const known = places.get(window)
  if (known) return known
  const made = { polite: addPlace(window, 'polite'), assertive: addPlace(window, 'assertive') }
  places.set(window, made)
  return made
}

function addPlace(window: Element, manner: Manner): ShadowRoot {
  const place = document.createElement('div')
  place.ariaLive = manner
  place.style.cssText =
    'position: absolute; top: 0; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%)'
  window.append(place)
  return place.attachShadow({ mode: 'closed' })
}

/**
 * The pending announcements, by the element that each comes from. A newer one replaces an older one of the
 * same element.
 */
const waiting = new Map<unknown, News>()

/** The announced texts that are still in the live regions. */
let told: Element[] = []

let last = ''
/** Appended to a repeated text, because screen readers don't announce the same text twice in a row. */
const NO_ECHO = '\u00a0'

/**
 * Empties the live regions. A dialog that gets the focus is read out with everything in it, which would
 * repeat old announcements.
 */
function forgetTold() {
  for (const line of told) line.remove()
  told = []
}

/** The dialog that is being read out. Changes inside it aren't announced separately. */
let read: Element | undefined

/** Makes screen readers read out an open dialog from its label on, as when it opened. */
export function readAgain(window: HTMLElement) {
  forgetTold()
  read = window
  setTimeout(() => {
    read = undefined
  }, TOLD_AFTER_MS)
  window.focus({ preventScroll: true })
}

/**
 * Makes screen readers read out a text. With `place`, it is only read if that element is in the topmost
 * dialog (or in the page, if no dialog is open) and isn't inert.
 */
export function announce(words: string, manner: Manner = 'assertive', place?: Element) {
  placesForNews(document.body)
  if (place && read?.contains(place)) return
  if (waiting.size === 0) setTimeout(tellAll, TOLD_AFTER_MS)
  waiting.set(place ?? words, { words, manner, place })
}

/** The topmost dialog, or the page's body, at the latest attempt to announce something. */
let front: Element | undefined

function tellAll() {
  const window = [...document.querySelectorAll('dialog:modal')].at(-1) ?? document.body
  const isNew = window !== front
  front = window
  // Wait until the live regions of a new dialog have been in the page for a while. Also wait while a dialog
  // is closing, because it still covers the page.
  if (isNew || document.querySelector('dialog[inert]')) {
    setTimeout(tellAll, TOLD_AFTER_MS)
    return
  }
  const news = [...waiting.values()].filter(
    ({ words, place }) =>
      words && (!place || (window.contains(place) && !place.closest('[inert]'))),
  )
  waiting.clear()
  for (const { words, manner } of news) {
    const line = document.createElement('div')
    last = words === last ? words + NO_ECHO : words
    line.textContent = last
    placesForNews(window)[manner].append(line)
    told.push(line)
    setTimeout(() => line.remove(), GONE_AFTER_MS)
  }
  for (const press of PRESSES) {
    document.addEventListener(press, forgetTold, { capture: true, once: true })
  }
}
