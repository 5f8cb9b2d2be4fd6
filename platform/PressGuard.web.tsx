import { type ReactNode, useEffect } from 'react'
import { DOUBLE_PRESS_MS, isSamePlace, type Point } from './doublePress'

/** The elements that react to a press. */
const CONTROLS = 'a, button, input, select, textarea, label, [tabindex]'

/** A player who waits for a response presses again at least this often, and notices the response in this time. */
const IMPATIENT_PRESS_MS = 1_000

type Press = Point & {
  at: number
  /** The control at this point. */
  control: Element | null
  /** Whether this control was disabled, selected, checked or expanded. */
  state: string
  /** The control that the browser will press. For a finger, that may be one next to this point. */
  target: Element | null
  /** How long the player may take to notice that the control has changed. */
  noticeMs: number
}

let lastPress: Press | undefined
let isSecond = false
let isDropped = false

/**
 * Drops presses that are meant for what was there before:
 *
 * - a press soon after another one at the same place, if that control has changed since. A double click on a
 *   contest must not pay its entry, and a double click on a price must not select and deselect it.
 * - a press whose control has changed by the time that it ends.
 * - the repeated presses of a key that is held down.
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
    if (!isDropped) onClick(event as PointerEvent)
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
  const hasChanged =
    previous !== undefined &&
    (control === previous.control
      ? // While the control waits for a response, it is disabled, and ignores the press by itself.
        state !== previous.state && !isDisabled(control)
      : controlAt(previous) !== previous.control)
  isDropped = hasChanged && passedMs < previous.noticeMs
  if (previous && isDropped) {
    // Its control was still waiting for a response when it was replaced, so the player may press again.
    if (isDisabled(previous.control)) previous.noticeMs = IMPATIENT_PRESS_MS
    // The time of the first press stays. Otherwise each dropped press would extend the time in which presses
    // are dropped.
    return
  }
  const isWaiting = isDisabled(control) || (!hasChanged && passedMs < IMPATIENT_PRESS_MS)
  const noticeMs = isWaiting ? IMPATIENT_PRESS_MS : DOUBLE_PRESS_MS
  lastPress = { at, x, y, control, state, target: controlOf(event.target), noticeMs }
}

function onClick({ pointerType, target }: PointerEvent) {
  if (!lastPress) return
  // The press can enable its own control: it takes the focus from a text field, which may then correct its
  // amount.
  const state = stateOf(lastPress.control)
  // On a touch screen, the browser clicks the control that is under the finger when it is lifted. That is
  // another one if the page has moved since the finger came down.
  const isMoved = pointerType === 'touch' && controlOf(target) !== lastPress.target
  isDropped = isMoved || state !== lastPress.state
  lastPress.state = state
  if (isDropped) return
  // Measure the time to the next press from the end of this task. Rendering the result of this press may
  // block the page, and the player can't see the result before.
  setTimeout(() => {
    if (lastPress) lastPress.at = performance.now()
  })
}

const controlAt = ({ x, y }: Point) => controlOf(document.elementFromPoint(x, y))

const isDisabled = (control: Element | null) =>
  control?.matches(':disabled, [aria-disabled=true]') === true

const STATES = ['aria-pressed', 'aria-checked', 'aria-expanded']

const stateOf = (control: Element | null) =>
  [isDisabled(control), ...STATES.map(name => control?.getAttribute(name))].join()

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
