import { type ReactNode, useEffect } from 'react'
import { DOUBLE_PRESS_MS, isSamePlace, type Point } from './doublePress'

/** The elements that react to a press. */
const CONTROLS = 'a, button, input, select, textarea, label, [tabindex]'

/** An impatient player presses a button again at least this often while its response is late. */
const IMPATIENT_PRESS_MS = 1_000

type Press = Point & {
  at: number
  /** The control at this point. */
  control: Element | null
  /** Whether this control was selected, checked or expanded. */
  state: string
  /** The control that the browser will press. For a finger, that may be one next to this point. */
  target: Element | null
  wasDisabled: boolean
  /** Whether the press before was on the same control, and hadn't changed it. */
  isRepeated: boolean
}

let lastPress: Press | undefined
let isSecond = false
let isDropped = false

/**
 * Drops the second of two quick presses at one place when the first has brought another control there: a
 * double click on a contest must not pay its entry. Also drops it when the first has switched the control: a
 * double click on a price must not select and deselect it. Also drops presses whose control has changed by the
 * time that they end, and all but the first press of a key that is held down.
 *
 * A player who keeps pressing one place, because a response is late, needs longer to notice that the response
 * has arrived. The next press must not hit what has appeared there.
 */
export function PressGuard({ children }: { children: ReactNode }) {
  useEffect(() => {
    const listeners = new AbortController()
    // Capture phase: this must run before any control's own listener.
    const options = { capture: true, signal: listeners.signal }
    for (const name of POINTER_EVENTS) window.addEventListener(name, onPointerEvent, options)
    window.addEventListener('keydown', onKeyDown, options)
    window.addEventListener('dragstart', onDragStart, options)
    return () => listeners.abort()
  }, [])
  return children
}

/** Whether the latest press is the second of two quick ones: at the same place, or by key on the same control. */
export const isSecondPress = () => isSecond

const POINTER_EVENTS = [
  'pointerdown',
  'mousedown',
  'touchstart',
  'pointerup',
  'pointercancel',
  'mouseup',
  'touchend',
  'click',
  'dblclick',
] as const

function onPointerEvent(event: Event) {
  if (event.type === 'pointerdown') onPointerDown(event as PointerEvent)
  // The browser cancels a press when the finger starts to scroll. The next press is then meant for the
  // control that has scrolled to this place.
  if (event.type === 'pointercancel') lastPress = undefined
  if (event.type === 'click') {
    // The click comes from a key, a script or a screen reader.
    if ((event as PointerEvent).detail === 0) return
    if (lastPress) {
      if (hasChangedSince(lastPress, event as PointerEvent)) isDropped = true
      lastPress.wasDisabled = isDisabled(lastPress.control)
    }
    // Measure the time to the next press from the end of this task. Rendering the result of this press may
    // block the page, and the player can't see the result before.
    if (!isDropped) {
      setTimeout(() => {
        if (lastPress) lastPress.at = performance.now()
      })
    }
  }
  if (!isDropped) return
  event.stopPropagation()
  // The browser must not focus, tick or open anything by itself either. But a finger may still scroll.
  if (!event.type.startsWith('touch')) event.preventDefault()
}

function onPointerDown(event: PointerEvent) {
  const { timeStamp: at, clientX: x, clientY: y, isPrimary, pointerType } = event
  if (!isPrimary) return
  const pointer = pointerType === 'mouse' ? 'mouse' : 'finger'
  const previous = lastPress && isSamePlace(lastPress, { x, y }, pointer) ? lastPress : undefined
  const passedMs = previous ? at - previous.at : Infinity
  isSecond = passedMs < DOUBLE_PRESS_MS
  const control = controlAt({ x, y })
  const state = stateOf(control)
  const wasDisabled = isDisabled(control)
  const hasChanged =
    previous !== undefined &&
    (controlAt(previous) !== previous.control ||
      (previous.wasDisabled && !wasDisabled) ||
      // The first press has switched this control, and the second would switch it back.
      (control === previous.control && state !== previous.state))
  const isImpatient = previous?.isRepeated || previous?.wasDisabled
  isDropped = hasChanged && passedMs < (isImpatient ? IMPATIENT_PRESS_MS : DOUBLE_PRESS_MS)
  // Keep the time of the first press. Otherwise each dropped press would extend the time in which presses are
  // dropped.
  if (isDropped) return
  const isRepeated = passedMs < IMPATIENT_PRESS_MS && !hasChanged
  const target = controlOf(event.target)
  lastPress = { at, x, y, control, state, target, wasDisabled, isRepeated }
}

function hasChangedSince({ target, wasDisabled }: Press, click: PointerEvent): boolean {
  // Drop the click if the control was disabled when the press began. The press itself may have enabled it: it
  // takes the focus from a text field, which may then correct its amount.
  if (wasDisabled) return true
  // On a touch screen, the browser clicks the control that is under the finger when it is lifted. That is
  // another one if the page has moved since the finger came down.
  return click.pointerType === 'touch' && controlOf(click.target) !== target
}

const controlAt = ({ x, y }: Point) => controlOf(document.elementFromPoint(x, y))

const isDisabled = (control: Element | null) =>
  control?.matches(':disabled, [aria-disabled=true]') === true

const STATES = ['aria-pressed', 'aria-checked', 'aria-expanded']

const stateOf = (control: Element | null) => STATES.map(name => control?.getAttribute(name)).join()

const controlOf = (target: EventTarget | null) =>
  target instanceof Element ? target.closest(CONTROLS) : null

/**
 * Keeps links and images from being dragged. Otherwise, a mouse that moves by 4 pixels during a press would
 * drag the link, or the logo in a button, instead of pressing it.
 */
function onDragStart(event: DragEvent) {
  if (event.target instanceof Element && event.target.closest('a, img')) event.preventDefault()
}

let lastKey: { target: EventTarget | null; at: number } | undefined

/**
 * Drops the repeated events of a held Enter or Space. A held Enter would press a control again and again. If
 * the focus has moved since, the key would press another control. Text areas still get a repeated Enter, for
 * new lines.
 */
function onKeyDown(event: KeyboardEvent) {
  const { key, target, repeat, timeStamp: at } = event
  if (key !== 'Enter' && key !== ' ') return
  const isSameTarget = lastKey?.target === target
  if (!repeat) {
    isSecond = lastKey !== undefined && isSameTarget && at - lastKey.at < DOUBLE_PRESS_MS
    lastKey = { target, at }
  } else if (!isSameTarget || (key === 'Enter' && !(target instanceof HTMLTextAreaElement))) {
    event.preventDefault()
    event.stopPropagation()
  }
}
