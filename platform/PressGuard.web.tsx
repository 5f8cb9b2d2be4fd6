import { type ReactNode, useEffect } from 'react'
import { DOUBLE_PRESS_MS, isSamePlace, type Point } from './doublePress'

/** The elements that react to a press. */
const CONTROLS = 'a, button, input, select, textarea, label, [tabindex]'

type Press = Point & {
  at: number
  /** The control at this point. */
  control: Element | null
  /** The control that the browser will press. For a finger, that may be one next to this point. */
  target: Element | null
  wasDisabled: boolean
}

let lastPress: Press | undefined
let isSecond = false
let isDropped = false

/**
 * Drops the second of two quick presses at one place when the first has brought another control there: a
 * double click on a contest must not pay its entry. Also drops presses whose control has changed by the time
 * that they end, and all but the first press of a key that is held down.
 */
export function PressGuard({ children }: { children: ReactNode }) {
  useEffect(() => {
    const listeners = new AbortController()
    // Capture phase: this must run before any control's own listener.
    const options = { capture: true, signal: listeners.signal }
    for (const name of POINTER_EVENTS) window.addEventListener(name, onPointerEvent, options)
    window.addEventListener('keydown', onKeyDown, options)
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
  // The finger is scrolling, and the player may want to press what that brings to this place.
  if (event.type === 'pointercancel') lastPress = undefined
  if (event.type === 'click') {
    // The click comes from a key, a script or a screen reader.
    if ((event as PointerEvent).detail === 0) return
    if (lastPress && hasChangedSince(lastPress, event as PointerEvent)) isDropped = true
    // Rendering may block the page: the interval begins once the player can see what the press has done.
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
  isSecond =
    lastPress !== undefined &&
    at - lastPress.at < DOUBLE_PRESS_MS &&
    isSamePlace(lastPress, { x, y }, pointer)
  isDropped = isSecond && lastPress !== undefined && controlAt(lastPress) !== lastPress.control
  // A dropped press doesn't prolong the interval.
  if (isDropped) return
  const control = controlAt({ x, y })
  const wasDisabled = control?.matches(':disabled, [aria-disabled=true]') === true
  lastPress = { at, x, y, control, target: controlOf(event.target), wasDisabled }
}

function hasChangedSince({ target, wasDisabled }: Press, click: PointerEvent): boolean {
  // Every press first takes the focus from the text field that had it. The field may then correct its amount,
  // which enables the button.
  if (wasDisabled) return true
  // A finger clicks the control that is under it when it is lifted, even if the page has moved since it came
  // down.
  return click.pointerType === 'touch' && controlOf(click.target) !== target
}

const controlAt = ({ x, y }: Point) => controlOf(document.elementFromPoint(x, y))

const controlOf = (target: EventTarget | null) =>
  target instanceof Element ? target.closest(CONTROLS) : null

let lastKey: { target: EventTarget | null; at: number } | undefined

/**
 * Browsers repeat the press while Enter is held down. Only a text field that had the focus from the start
 * needs that.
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
