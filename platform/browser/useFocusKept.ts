import { useEffect } from 'react'
import { bringInSight, listAround } from './useFocusInSight'

const POINTING = ['pointerdown', 'wheel'] as const
const PASSIVE = { capture: true, passive: true }

/**
 * For whoever has no pointer. Where the control at hand is locked or goes, a browser leaves the focus nowhere: Enter does
 * nothing, Tab may begin anew at the top, and screen readers read the page from there. Here
 * - a control that is locked while its press is being sent keeps the focus;
 * - one that has gone leaves it to what stood before it: from there Tab leads on;
 * - the next step of a form begins at its field or its heading, and so does the page that follows a form;
 * - "Back" leads to where the player was on the page;
 * - a second press that comes at once does nothing to whatever has taken over.
 */
export function useFocusKept() {
  useEffect(() => {
    window.addEventListener('keydown', hearKey, true)
    window.addEventListener('popstate', hearBack)
    for (const name of POINTING) window.addEventListener(name, hearPointer, PASSIVE)
    document.addEventListener('focusin', remember)
    document.addEventListener('focusout', keepSoon)
    const changes = new MutationObserver(keep)
    changes.observe(document.body, {
      childList: true,
      subtree: true,
      attributeFilter: ['disabled'],
    })
    return () => {
      changes.disconnect()
      document.removeEventListener('focusout', keepSoon)
      document.removeEventListener('focusin', remember)
      for (const name of POINTING) window.removeEventListener(name, hearPointer, PASSIVE)
      window.removeEventListener('popstate', hearBack)
      window.removeEventListener('keydown', hearKey, true)
    }
  }, [])
}

const LONG_AGO = Number.NEGATIVE_INFINITY

/** Only a real keyboard has a Tab. Fingers lose nothing, and a field would bring theirs up. */
let isByKeys = false
let lastKey = ''

/** What has the focus, or had it last, and who takes it over. */
let heirs: HTMLElement[] = []

/** The page or step that it stands in goes by these. */
let headings: Element[] = []

/** Where the player was last in each page: "Back" leads there. */
const places = new WeakMap<Element, HTMLElement>()

/** An impatient press comes within this. */
const IMPATIENT_MS = 800

/** When a press has last led the focus elsewhere: into a dialog, out of one, or to an heir. */
let movedAt = LONG_AGO

/** When the last letter since the last press was typed. */
let typedAt = LONG_AGO

function hearPointer() {
  isByKeys = false
  lastKey = ''
}

/** Browsers have keys and buttons of their own for it. The last page may have gone already. */
function hearBack() {
  lastKey = BACK
  keepSoon()
}

function hearKey(event: KeyboardEvent) {
  const { key } = event
  if (key === 'Tab') isByKeys = true
  if (key !== lastKey) movedAt = LONG_AGO
  lastKey = key
  if (key !== 'Shift') typedAt = key.length === 1 ? performance.now() : LONG_AGO
  if (!PRESSES.includes(key) || performance.now() - movedAt > IMPATIENT_MS) return
  // An impatient press is meant for what is gone. Escape is for whatever is open: each leads out of one.
  event.preventDefault()
  event.stopImmediatePropagation()
}

const PRESSES = ['Enter', ' ']
const BACK = 'Back'

/** Other keys scroll, and a long list keeps only what is near. */
const LEADING = [...PRESSES, BACK, 'Escape', 'Tab']

/** They lie over a page or beside it, and give the focus back. */
const WINDOWS = 'dialog, [role=region]'
const PAGE_NAME = '[data-page-name]'
const PAGES = `:has(> ${PAGE_NAME})`

function remember({ target }: FocusEvent) {
  if (!(target instanceof HTMLElement)) return
  const isLed = PRESSES.includes(lastKey) && dialogOf(target) !== dialogOf(heirs[0])
  if (isLed) movedAt = performance.now()
  heirs = isByKeys ? [target, ...heirsOf(target)] : [target]
  headings = headingsShown()
  const page = target.closest(PAGES)
  if (page) places.set(page, target)
}

const headingsShown = () => [...document.querySelectorAll<HTMLElement>('h1, h2')]

const dialogOf = (control: HTMLElement | undefined) => control?.closest('dialog') ?? undefined

/** What stands before it comes first: from there, Tab leads on to whatever takes its place, and whenever. */
function heirsOf(control: HTMLElement): HTMLElement[] {
  const window = control.closest<HTMLElement>(WINDOWS)
  const stops = tabStopsIn(window ?? control.closest(PAGES) ?? document.body)
  const isBefore = (stop: Element) =>
    (stop.compareDocumentPosition(control) & Node.DOCUMENT_POSITION_FOLLOWING) > 0
  const after = stops.filter(stop => stop !== control && !isBefore(stop))
  const others = [...stops.filter(isBefore).reverse(), ...after]
  // The bars around a page are further away than its other end.
  const list = listAround(control)
  const near = others.filter(stop => list?.contains(stop))
  const outside = window ? [window, ...heirs.filter(heir => !window.contains(heir))] : []
  return [...near, ...others, ...outside]
}

const CONTROLS = 'a[href], button:enabled, input:enabled, textarea:enabled, [tabindex]'

/** Where Tab stops in there, in its order. */
const tabStopsIn = (place: Element) =>
  [...place.querySelectorAll<HTMLElement>(CONTROLS)].filter(
    stop => stop.tabIndex >= 0 && stop.getClientRects().length > 0 && !stop.closest('[inert]'),
  )

/** A field has come that will take the focus. */
let isAwaited = false

/** Readers have found out by then that what was pressed has gone. */
const FOUND_OUT_MS = 400

/**
 * Gives a field the focus that has come with its page or step. Readers whose place has gone look for another one: if
 * they found the field there, they would take what is typed for commands. So it comes after that, or with the next key.
 */
export function focusArrived(focusField: () => void) {
  // The steps of a window are read from its name on.
  const isInPage = isNowhere() && !document.querySelector('dialog')
  // A phone's browser brings its keyboard only while the press lasts.
  const isByKeyboard = isByKeys || (lastKey === 'Enter' && matchMedia('(pointer: fine)').matches)
  if (!isByKeyboard || !isInPage) return focusField()
  isAwaited = true
  movedAt = performance.now()
  // Who types ahead has begun before there was a field: half of a password is worse than none.
  const isAhead = movedAt - typedAt < FOUND_OUT_MS
  const give = () => {
    window.removeEventListener('keydown', hear, true)
    isAwaited = false
    if (isNowhere()) focusField()
  }
  const hear = () => {
    clearTimeout(waiting)
    if (isAhead) waiting = setTimeout(give, FOUND_OUT_MS)
    else give()
  }
  let waiting = setTimeout(give, FOUND_OUT_MS)
  window.addEventListener('keydown', hear, true)
}

/** A heading has the focus only to tell which page has come. */
const isNowhere = () => document.activeElement?.matches('body, h1, h2') === true

function keep() {
  const [control, ...others] = heirs
  if (!control || isAwaited || document.activeElement !== document.body) return
  if (control.isConnected) {
    // While its last press is being sent. The app ignores others by itself.
    const isLocked = control instanceof HTMLButtonElement && control.disabled
    // A field that sends nothing gives it up by Enter, and another page has lain above it.
    if (isLocked || (isByKeys && ['Enter', BACK].includes(lastKey))) focus(control)
    return
  }
  // A window that is closing lets nobody out yet.
  if (document.querySelector('dialog[inert]')) return
  const gone = headings.filter(heading => !heading.isConnected)
  const isPageGone = gone.some(heading => heading.matches(PAGE_NAME))
  const isLed = isPageGone || LEADING.includes(lastKey)
  // What stands around the steps of a page leads out of them.
  const isNextStep = isLed && !isPageGone && gone.length > 0 && headingsCome().length > 0
  const next = isPageGone ? placesShown() : others
  const heir =
    isByKeys && isLed && !isNextStep && next.find(other => other.isConnected && focus(other))
  if (heir) {
    movedAt = performance.now()
    bringInSight(heir)
  } else if (isNextStep || control.matches('input, textarea, h1, h2')) focusPage()
  else heirs = []
}

const placesShown = () =>
  [...document.querySelectorAll(PAGES)].flatMap(page => places.get(page) ?? [])

/**
 * Screen readers type into a field until something else has the focus, also when it has gone with its page. The heading
 * tells what has come: the page itself would be read to its end.
 */
function focusPage() {
  const heading = [...headingsCome(), ...headingsShown()].find(each => {
    each.tabIndex = -1
    return focus(each)
  })
  if (heading) setTimeout(tellAgain, FOUND_OUT_MS, heading)
}

/** Readers pass over what has the focus until they have found out, and hear of it only when it comes from elsewhere. */
function tellAgain(heading: HTMLElement) {
  if (document.activeElement !== heading) return
  const elsewhere = document.createElement('span')
  elsewhere.tabIndex = -1
  elsewhere.style.position = 'absolute'
  heading.before(elsewhere)
  elsewhere.focus()
  setTimeout(() => document.activeElement === elsewhere && focus(heading), 100)
  // Not sooner: they would have to find out once more.
  setTimeout(() => elsewhere.remove(), 1_000)
}

const headingsCome = () => headingsShown().filter(heading => !headings.includes(heading))

const keepSoon = () => setTimeout(keep)

/** Answers whether it could take it. */
function focus(control: HTMLElement): boolean {
  if (control instanceof HTMLButtonElement) control.disabled = false
  control.focus({ preventScroll: true })
  return document.activeElement === control
}
