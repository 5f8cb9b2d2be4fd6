type Politeness = 'polite' | 'assertive'

type Announcement = { text: string; politeness: Politeness; element?: Element }

/**
 * The delay before an announcement. By then, related changes are complete, and new live regions are in the
 * page.
 */
const ANNOUNCE_DELAY_MS = 100
/**
 * When to remove an announced text. By then it has been read, and screen reader users who go through the page
 * shouldn't find it there a second time.
 */
const REMOVE_AFTER_MS = 10_000
const PRESS_EVENTS = ['keydown', 'click']

const liveRegions = new WeakMap<Element, Record<Politeness, ShadowRoot>>()

/**
 * Returns the live regions of a modal dialog or of the page's body, and adds them at the first call. Screen
 * readers only announce changes of a live region that existed before, and ignore the page behind a modal
 * dialog. So the page and each dialog need their own regions from the start.
 */
export function liveRegionsOf(container: Element) {
  const existing = liveRegions.get(container)
  if (existing) return existing
  const created = {
    polite: addLiveRegion(container, 'polite'),
    assertive: addLiveRegion(container, 'assertive'),
  }
  liveRegions.set(container, created)
  return created
}

function addLiveRegion(container: Element, politeness: Politeness): ShadowRoot {
  const element = document.createElement('div')
  element.ariaLive = politeness
  element.style.cssText =
    'position: absolute; top: 0; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%)'
  container.append(element)
  return element.attachShadow({ mode: 'closed' })
}

/**
 * The pending announcements, by the element that each comes from. A newer one replaces an older one of the
 * same element.
 */
const pendingAnnouncements = new Map<unknown, Announcement>()

/** The announced texts that are still in the live regions. */
let announcedLines: Element[] = []

let lastText = ''
/** Appended to a repeated text, because screen readers don't announce the same text twice in a row. */
const REPEAT_MARK = '\u00a0'

/**
 * Empties the live regions. A dialog that gets the focus is read out with everything in it, which would
 * repeat old announcements.
 */
function clearAnnounced() {
  for (const line of announcedLines) line.remove()
  announcedLines = []
}

/** The dialog that is being read out. Changes inside it aren't announced separately. */
let dialogBeingRead: Element | undefined

/** Makes screen readers read out an open dialog from its label on, as when it opened. */
export function readDialogAgain(container: HTMLElement) {
  clearAnnounced()
  dialogBeingRead = container
  setTimeout(() => {
    dialogBeingRead = undefined
  }, ANNOUNCE_DELAY_MS)
  container.focus({ preventScroll: true })
}

/**
 * Makes screen readers read out a text. With `element`, the text is only read if that element is in the
 * topmost dialog (or in the page, if no dialog is open) and isn't inert.
 */
export function announce(text: string, politeness: Politeness = 'assertive', element?: Element) {
  liveRegionsOf(document.body)
  if (element && dialogBeingRead?.contains(element)) return
  if (pendingAnnouncements.size === 0) setTimeout(announcePending, ANNOUNCE_DELAY_MS)
  pendingAnnouncements.set(element ?? text, { text, politeness, element })
}

/** The topmost dialog, or the page's body, at the latest attempt to announce something. */
let lastContainer: Element | undefined

function announcePending() {
  const container = [...document.querySelectorAll('dialog:modal')].at(-1) ?? document.body
  const isNew = container !== lastContainer
  lastContainer = container
  // Wait until the live regions of a new dialog have been in the page for a while. Also wait while a dialog
  // is closing, because it still covers the page.
  if (isNew || document.querySelector('dialog[inert]')) {
    setTimeout(announcePending, ANNOUNCE_DELAY_MS)
    return
  }
  const announcements = [...pendingAnnouncements.values()].filter(
    ({ text, element }) =>
      text && (!element || (container.contains(element) && !element.closest('[inert]'))),
  )
  pendingAnnouncements.clear()
  for (const { text, politeness } of announcements) {
    const line = document.createElement('div')
    lastText = text === lastText ? text + REPEAT_MARK : text
    line.textContent = lastText
    liveRegionsOf(container)[politeness].append(line)
    announcedLines.push(line)
    setTimeout(() => line.remove(), REMOVE_AFTER_MS)
  }
  for (const press of PRESS_EVENTS) {
    document.addEventListener(press, clearAnnounced, { capture: true, once: true })
  }
}
