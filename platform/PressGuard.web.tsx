import { type ReactNode, useEffect } from 'react'
import { isThere, SOON_MS } from './pressPlace'

/** Whatever else is pressed, blank space or text, does nothing. */
const CONTROLS = 'a, button, input, select, textarea, label, [tabindex]'

type Press = { at: number; x: number; y: number; control: Element | null; wasDisabled: boolean }

let last: Press | undefined
let isSecond = false
let isDropped = false

/**
 * Of two quick presses at one place, the second is dropped when the first has brought another control there: a double
 * click on a contest must not pay its entry. A control that was disabled when the pointer came down isn't pressed:
 * leaving a field may correct its amount, and enable the button. A key that is held down presses once.
 */
export function PressGuard({ children }: { children: ReactNode }) {
  useEffect(() => {
    const listeners = new AbortController()
    // The capture phase comes before any control hears of the event.
    const options = { capture: true, signal: listeners.signal }
    for (const name of POINTER_EVENTS) window.addEventListener(name, judge, options)
    window.addEventListener('keydown', judgeKey, options)
    return () => listeners.abort()
  }, [])
  return children
}

/** Whether the pointer came down a moment before at this very place, or the key on this very control. */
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

function judge(event: Event) {
  if (event.type === 'pointerdown') pointerDown(event as PointerEvent)
  // The finger scrolls: what it brings to this place is what the player looks for.
  if (event.type === 'pointercancel') last = undefined
  if (event.type === 'click') {
    // Sent by a key, a script or a screen reader.
    if ((event as PointerEvent).detail === 0) return
    if (last?.wasDisabled) isDropped = true
    // Rendering may block the page: the interval begins once the player can see what the press has done.
    if (!isDropped) {
      setTimeout(() => {
        if (last) last.at = performance.now()
      })
    }
  }
  if (!isDropped) return
  event.stopPropagation()
  // Nor may the browser focus, tick or open anything by itself. A finger may still scroll.
  if (!event.type.startsWith('touch')) event.preventDefault()
}

function pointerDown(event: PointerEvent) {
  const { timeStamp: at, clientX: x, clientY: y, isPrimary, pointerType } = event
  if (!isPrimary) return
  const pointer = pointerType === 'mouse' ? 'mouse' : 'finger'
  isSecond = last !== undefined && at - last.at < SOON_MS && isThere(last, { x, y }, pointer)
  isDropped = isSecond && last !== undefined && controlAt(last) !== last.control
  // A dropped press doesn't prolong the interval.
  if (isDropped) return
  const control = controlAt({ x, y })
  const wasDisabled = control?.matches(':disabled, [aria-disabled=true]') === true
  last = { at, x, y, control, wasDisabled }
}

/** By a hit test: a finger may press what it comes down beside. */
function controlAt({ x, y }: Pick<Press, 'x' | 'y'>) {
  return document.elementFromPoint(x, y)?.closest(CONTROLS) ?? null
}

let held: { target: EventTarget | null; at: number } | undefined

/** Browsers press again each time that a held Enter repeats. Only the text where it came down goes on taking it. */
function judgeKey(event: KeyboardEvent) {
  const { key, target, repeat, timeStamp: at } = event
  if (key !== 'Enter' && key !== ' ') return
  const isSame = held?.target === target
  if (!repeat) {
    isSecond = held !== undefined && isSame && at - held.at < SOON_MS
    held = { target, at }
  } else if (!isSame || (key === 'Enter' && !(target instanceof HTMLTextAreaElement))) {
    event.preventDefault()
    event.stopPropagation()
  }
}
