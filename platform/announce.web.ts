type Manner = 'polite' | 'assertive'

type News = { words: string; manner: Manner; place?: Element }

/** What belongs together shows by then, and new places for news stand. */
const TOLD_AFTER_MS = 100
/** It has been read by then. Whoever looks through the page finds each text once. */
const GONE_AFTER_MS = 10_000
const PRESSES = ['keydown', 'click']

const places = new WeakMap<Element, Record<Manner, ShadowRoot>>()

/**
 * Screen readers tell what comes into a place that stood there before, and nothing of a page that a modal window
 * covers. So the page and each such window have places for news, from the start.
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

/** By their places: of several changes in one the last counts. */
const waiting = new Map<unknown, News>()

/** What the places for news hold. */
let told: Element[] = []

let last = ''
/** Readers take the same words twice in a row for an echo. */
const NO_ECHO = '\u00a0'

/** A window that takes the focus is read with all that stands in it: old news would be told again, as if new. */
function forgetTold() {
  for (const line of told) line.remove()
  told = []
}

/** The window that is being read. What comes into it with its text is no news. */
let read: Element | undefined

/** Has an open window read from its name on, as when it opened. */
export function readAgain(window: HTMLElement) {
  forgetTold()
  read = window
  setTimeout(() => {
    read = undefined
  }, TOLD_AFTER_MS)
  window.focus({ preventScroll: true })
}

/** Has something read aloud that is only to be seen; with a place, if it can be seen there. */
export function announce(words: string, manner: Manner = 'assertive', place?: Element) {
  placesForNews(document.body)
  if (place && read?.contains(place)) return
  if (waiting.size === 0) setTimeout(tellAll, TOLD_AFTER_MS)
  waiting.set(place ?? words, { words, manner, place })
}

/** The window in front when there was something to tell last. */
let front: Element | undefined

function tellAll() {
  const window = [...document.querySelectorAll('dialog:modal')].at(-1) ?? document.body
  const isNew = window !== front
  front = window
  // The places of a new one must stand first. And one that is closing covers the page until it has gone.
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
