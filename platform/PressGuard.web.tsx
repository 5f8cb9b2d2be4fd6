import { type ReactNode, useEffect } from 'react'
import { isThere, SOON_MS } from './pressPlace'

/** What takes presses. Whatever else is pressed, a blank place or a text, leads nowhere. */
const CONTROLS = 'a, button, input, select, textarea, label, [tabindex]'

type Press = { at: number; x: number; y: number; control: Element | null }

let last: Press | undefined
let isSecond = false
let isLost = false

/**
 * A press belongs to the control that was in sight when the finger came down. Of two quick presses at one
 * place, the second is lost when the first has brought something else there. Whoever turns to what stands
 * beside it is as quick as ever.
 */
export function PressGuard({ children }: { children: ReactNode }) {
  useEffect(() => {
    for (const name of PRESSING) window.addEventListener(name, judge, { capture: true })
    window.addEventListener('keydown', judgeKey, { capture: true })
    return () => {
      for (const name of PRESSING) window.removeEventListener(name, judge, { capture: true })
      window.removeEventListener('keydown', judgeKey, { capture: true })
    }
  }, [])
  return children
}

/** Whether the finger came down a moment before at this very place. Keys have none. */
export const isSecondPress = (event: { detail?: number } | undefined) =>
  isSecond && event?.detail !== 0

const PRESSING = [
  'pointerdown',
  'mousedown',
  'touchstart',
  'pointerup',
  'mouseup',
  'touchend',
  'click',
  'dblclick',
] as const

function judge(event: Event) {
  if (event.type === 'pointerdown') meet(event as PointerEvent)
  if (event.type === 'click') {
    // Pressed by a key, by the app or by what reads the page aloud.
    if ((event as PointerEvent).detail === 0) return
    // What the press sets off may keep the page busy: the moment counts from its end.
    setTimeout(() => {
      if (last) last.at = performance.now()
    })
    if (hasChanged(event as PointerEvent)) isLost = true
  }
  if (!isLost) return
  event.stopPropagation()
  // Nothing is focused, ticked or opened by the browser itself either. A finger may still scroll.
  if (!event.type.startsWith('touch')) event.preventDefault()
}

function meet({ timeStamp, clientX: x, clientY: y, isPrimary, pointerType }: PointerEvent) {
  if (!isPrimary) return
  const pointer = pointerType === 'mouse' ? 'mouse' : 'finger'
  isSecond = last !== undefined && timeStamp - last.at < SOON_MS && isThere(last, { x, y }, pointer)
  isLost = isSecond && last !== undefined && controlAt(last) !== last.control
  last = { at: timeStamp, x, y, control: isLost && last ? last.control : controlAt({ x, y }) }
}

/** A finger's press goes to what stands there when it is lifted. */
function hasChanged({ target, pointerType }: PointerEvent) {
  return pointerType === 'touch' && last !== undefined && controlOf(target) !== last.control
}

const controlAt = ({ x, y }: { x: number; y: number }) => controlOf(document.elementFromPoint(x, y))

const controlOf = (target: EventTarget | null) =>
  target instanceof Element ? target.closest(CONTROLS) : null

let heldAt: EventTarget | null = null

/** A key that is held down presses where it came down, not what has the focus since. */
function judgeKey(event: KeyboardEvent) {
  if (event.key !== 'Enter' && event.key !== ' ') return
  if (!event.repeat) heldAt = event.target
  else if (event.target !== heldAt) {
    event.preventDefault()
    event.stopPropagation()
  }
}
