import { useEffect } from 'react'
import { scrollContainerOf, scrollIntoFullView } from './useScrollToFocus'

const POINTER_EVENTS = ['pointerdown', 'wheel'] as const
const PASSIVE = { capture: true, passive: true }

/**
 * Keeps the focus for players who use a keyboard or a screen reader. When the focused control is disabled or
 * removed, the browser focuses nothing: Enter does nothing, Tab may start again at the top, and screen
 * readers read the page from there. So:
 * - a control that is disabled while its request is pending keeps the focus;
 * - a control that is removed passes it to the control before it, so that Tab continues from there;
 * - the next step of a form starts at its field or heading, and so does the page that follows a form;
 * - "Back" returns to the control that last had the focus on that page;
 * - a second press right after the first doesn't press whatever has got the focus since.
 */
export function useKeepFocus() {
  useEffect(() => {
    window.addEventListener('keydown', handleKeyDown, true)
    window.addEventListener('popstate', handleBack)
    for (const name of POINTER_EVENTS) window.addEventListener(name, handlePointer, PASSIVE)
    document.addEventListener('focusin', handleFocus)
    document.addEventListener('focusout', restoreFocusSoon)
    const changes = new MutationObserver(restoreFocus)
    changes.observe(document.body, {
      childList: true,
      subtree: true,
      attributeFilter: ['disabled'],
    })
    return () => {
      changes.disconnect()
      document.removeEventListener('focusout', restoreFocusSoon)
      document.removeEventListener('focusin', handleFocus)
      for (const name of POINTER_EVENTS) window.removeEventListener(name, handlePointer, PASSIVE)
      window.removeEventListener('popstate', handleBack)
      window.removeEventListener('keydown', handleKeyDown, true)
    }
  }, [])
}

const LONG_AGO = Number.NEGATIVE_INFINITY

/**
 * Whether the player uses a physical keyboard. Only such a keyboard has a Tab key. On a touch screen, there
 * is no focus to keep, and focusing a field would open the on-screen keyboard.
 */
let usesKeyboard = false
let lastKey = ''

/**
 * The focused control, or the one that had the focus last, followed by the elements that can take over the
 * focus when it is gone.
 */
let focusTargets: HTMLElement[] = []

/**
 * The headings that were visible when this control got the focus. When one of them is gone, so is its page or
 * step.
 */
let knownHeadings: Element[] = []

/** The control that had the focus last in each page. "Back" returns to it. */
const lastFocused = new WeakMap<Element, HTMLElement>()

/** A second press within this time was meant for the control that the first press has removed. */
const IGNORE_PRESSES_MS = 800

/** When a press last moved the focus: into a dialog, out of one, or away from a control that is gone. */
let focusMovedAt = LONG_AGO

/** When a character was last typed. Any other key resets it. */
let lastTypedAt = LONG_AGO

function handlePointer() {
  usesKeyboard = false
  lastKey = ''
}

/**
 * Handles the browser's "Back" as if it were a key. Also checks the focus, because the page that had it may
 * already be gone.
 */
function handleBack() {
  lastKey = BACK
  restoreFocusSoon()
}

function handleKeyDown(event: KeyboardEvent) {
  const { key } = event
  if (key === 'Tab') usesKeyboard = true
  if (key !== lastKey) focusMovedAt = LONG_AGO
  lastKey = key
  if (key !== 'Shift') lastTypedAt = key.length === 1 ? performance.now() : LONG_AGO
  if (!PRESS_KEYS.includes(key) || performance.now() - focusMovedAt > IGNORE_PRESSES_MS) return
  // The press was meant for the control that is gone. Escape isn't among these keys, because each press of it
  // closes one more layer.
  event.preventDefault()
  event.stopImmediatePropagation()
}

const PRESS_KEYS = ['Enter', ' ']
const BACK = 'Back'

/**
 * The keys after which another element takes over from a control that is gone. Other keys, such as the
 * arrows, scroll. Then the control may only be gone because a long list has removed the rows outside the
 * viewport.
 */
const MOVING_KEYS = [...PRESS_KEYS, BACK, 'Escape', 'Tab']

/** Dialogs and side panels. When they close, the focus returns to the page. */
const PANELS = 'dialog, [role=region]'
const PAGE_NAME = '[data-page-name]'
const PAGES = `:has(> ${PAGE_NAME})`

function handleFocus({ target }: FocusEvent) {
  if (!(target instanceof HTMLElement)) return
  const hasPressMovedFocus =
    PRESS_KEYS.includes(lastKey) && dialogOf(target) !== dialogOf(focusTargets[0])
  if (hasPressMovedFocus) focusMovedAt = performance.now()
  focusTargets = usesKeyboard ? [target, ...successorsOf(target)] : [target]
  knownHeadings = visibleHeadings()
  const page = target.closest(PAGES)
  if (page) lastFocused.set(page, target)
}

const visibleHeadings = () => [...document.querySelectorAll<HTMLElement>('h1, h2')]

const dialogOf = (control: HTMLElement | undefined) => control?.closest('dialog') ?? undefined

/**
 * Returns the elements that can take over the focus from a control, the best one first. Those before the
 * control come first: from there, Tab leads to whatever replaces the control, even if that appears later.
 */
function successorsOf(control: HTMLElement): HTMLElement[] {
  const panel = control.closest<HTMLElement>(PANELS)
  const tabStops = tabStopsIn(panel ?? control.closest(PAGES) ?? document.body)
  const isBefore = (stop: Element) =>
    (stop.compareDocumentPosition(control) & Node.DOCUMENT_POSITION_FOLLOWING) > 0
  // After "Remove" in one row of a list, the next press of Enter must not remove another row.
  const doesTheSame = ({ textContent }: Element) =>
    textContent !== '' && textContent === control.textContent
  const candidates = tabStops.filter(stop => stop !== control && !doesTheSame(stop))
  const after = candidates.filter(stop => !isBefore(stop))
  const others = [...candidates.filter(isBefore).reverse(), ...after]
  // Elements in the same scrollable list come before those outside, such as the bars around the page.
  const list = scrollContainerOf(control)
  const inSameList = others.filter(stop => list?.contains(stop))
  const outsidePanel = panel
    ? [panel, ...focusTargets.filter(successor => !panel.contains(successor))]
    : []
  return [...inSameList, ...others, ...outsidePanel]
}

const CONTROLS = 'a[href], button:enabled, input:enabled, textarea:enabled, [tabindex]'

/** Returns the controls in `container` that Tab can reach, in the order of the page. */
const tabStopsIn = (container: Element) =>
  [...container.querySelectorAll<HTMLElement>(CONTROLS)].filter(
    stop => stop.tabIndex >= 0 && stop.getClientRects().length > 0 && !stop.closest('[inert]'),
  )

/** Whether a new field is about to get the focus. */
let isFieldPending = false

/** How long screen readers take to notice that the focused element is gone. */
const SCREEN_READER_DELAY_MS = 400

/**
 * Focuses the field of a new page or step. When the control that had the focus is gone, a screen reader looks
 * for a new position in the page. If the field had the focus by then, the screen reader would treat typed
 * letters as commands. So the field gets the focus a little later, or with the next key.
 */
export function focusNewField(focusField: () => void) {
  // In a dialog, the field can get the focus at once, because `ModalWindow` announces each new step.
  const isInPage = isNothingFocused() && !document.querySelector('dialog')
  // Without a keyboard, focus the field at once: phones only open the on-screen keyboard during the press.
  const isByKeyboard =
    usesKeyboard || (lastKey === 'Enter' && matchMedia('(pointer: fine)').matches)
  if (!isByKeyboard || !isInPage) return focusField()
  isFieldPending = true
  focusMovedAt = performance.now()
  // The player is already typing. Wait for a pause, because half a password in the field would be worse than
  // none.
  const isTypingAhead = focusMovedAt - lastTypedAt < SCREEN_READER_DELAY_MS
  const focusNow = () => {
    window.removeEventListener('keydown', focusOnKey, true)
    isFieldPending = false
    if (isNothingFocused()) focusField()
  }
  const focusOnKey = () => {
    clearTimeout(timer)
    if (isTypingAhead) timer = setTimeout(focusNow, SCREEN_READER_DELAY_MS)
    else focusNow()
  }
  let timer = setTimeout(focusNow, SCREEN_READER_DELAY_MS)
  window.addEventListener('keydown', focusOnKey, true)
}

/** Whether no control has the focus. A heading only gets it so that screen readers read the heading out. */
const isNothingFocused = () => document.activeElement?.matches('body, h1, h2') === true

function restoreFocus() {
  const [control, ...others] = focusTargets
  if (!control || isFieldPending || document.activeElement !== document.body) return
  if (control.isConnected) {
    // A button is disabled while its request is pending. The app ignores further presses itself, so the
    // button can be enabled again to keep the focus.
    const isLocked = control instanceof HTMLButtonElement && control.disabled
    // Also restore the focus after Enter, because a text field loses it then, and after "Back", because a
    // control loses it while another page covers it.
    if (isLocked || (usesKeyboard && ['Enter', BACK].includes(lastKey))) focus(control)
    return
  }
  // A closing dialog still prevents elements outside of it from getting the focus.
  if (document.querySelector('dialog[inert]')) return
  const goneHeadings = knownHeadings.filter(heading => !heading.isConnected)
  const isPageGone = goneHeadings.some(heading => heading.matches(PAGE_NAME))
  const shouldMoveFocus = isPageGone || MOVING_KEYS.includes(lastKey)
  // When a form shows its next step, focus the heading of that step. The nearest other controls are outside
  // the steps, and lead out of the form.
  const isNextStep =
    shouldMoveFocus && !isPageGone && goneHeadings.length > 0 && newHeadings().length > 0
  const next = isPageGone ? lastFocusedInPages() : others
  const successor =
    usesKeyboard &&
    shouldMoveFocus &&
    !isNextStep &&
    next.find(other => other.isConnected && focus(other))
  if (successor) {
    focusMovedAt = performance.now()
    scrollIntoFullView(successor)
  } else if (isNextStep || control.matches('input, textarea, h1, h2')) focusHeading()
  else focusTargets = []
}

const lastFocusedInPages = () =>
  [...document.querySelectorAll(PAGES)].flatMap(page => lastFocused.get(page) ?? [])

/**
 * Focuses the heading of a new page or step, so that screen readers read it out. Focusing the page itself
 * would make them read all of it. Without a new focus, they would keep typing into a field that is gone.
 */
function focusHeading() {
  const heading = [...newHeadings(), ...visibleHeadings()].find(candidate => {
    candidate.tabIndex = -1
    return focus(candidate)
  })
  if (heading) setTimeout(announceHeading, SCREEN_READER_DELAY_MS, heading)
}

/**
 * Moves the focus away from the heading and back. Screen readers only announce an element when it gets the
 * focus, and they miss that while they are still looking for the element that is gone.
 */
function announceHeading(heading: HTMLElement) {
  if (document.activeElement !== heading) return
  const elsewhere = document.createElement('span')
  elsewhere.tabIndex = -1
  elsewhere.style.position = 'absolute'
  heading.before(elsewhere)
  elsewhere.focus()
  setTimeout(() => document.activeElement === elsewhere && focus(heading), 100)
  // Keep the element for a second. If it disappeared at once, screen readers would look for a new position in
  // the page again.
  setTimeout(() => elsewhere.remove(), 1_000)
}

const newHeadings = () => visibleHeadings().filter(heading => !knownHeadings.includes(heading))

const restoreFocusSoon = () => setTimeout(restoreFocus)

/** Focuses a control, and returns whether that worked. */
function focus(control: HTMLElement): boolean {
  if (control instanceof HTMLButtonElement) control.disabled = false
  control.focus({ preventScroll: true })
  return document.activeElement === control
}
