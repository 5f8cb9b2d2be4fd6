import { type ReactNode, useEffect } from 'react'
import { isThere, JUST_MS, SOON_MS } from './pressPlace'

/** What takes presses. Whatever else is pressed, a blank place or a text, leads nowhere. */
const CONTROLS = 'a, button, input, select, textarea, label, [tabindex]'

type Press = {
  at: number
  x: number
  y: number
  control: Element | null
  /** What was seen there since, and when it came. */
  seen?: { control: Element | null; at: number }
}

let last: Press | undefined
let isSecond = false
let isLost = false

/**
 * A press belongs to the control that was in sight when the finger came down. Of two quick presses at one
 * place, the second is lost when the first has brought something else there; so is an impatient one that
 * meets what a slow answer has just brought. Whoever turns to what stands beside it is as quick as ever.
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
      if (!last) return
      last.at = performance.now()
      watch(last)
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
  const before = last && isThere(last, { x, y }, pointer) ? last : undefined
  isSecond = before !== undefined && timeStamp - before.at < SOON_MS
  isLost =
    (isSecond || hasJustCome(before, timeStamp)) &&
    before !== undefined &&
    controlAt(before) !== before.control
  last = { at: timeStamp, x, y, control: isLost && last ? last.control : controlAt({ x, y }) }
}

/**
 * Whether a slow answer, or the end of what was pressed, has just brought what stands at the place of a press.
 * A sheet that a press opens takes its time, too, but players know it: they may close it as soon as they like.
 */
function hasJustCome(press: Press | undefined, now: number): boolean {
  if (!press?.seen) return false
  const { at } = look(press)
  return now - at < JUST_MS && (at - press.at > SOON_MS || !press.control?.isConnected)
}

const LOOK_AGAIN_MS = 50
/** No call takes longer than that, and few players wait for it. */
const LONGEST_WATCH_MS = 30_000

/** Notes when something else comes to the place of a press. */
function watch(press: Press) {
  const isOver = press !== last || performance.now() - press.at > LONGEST_WATCH_MS
  press.seen = isOver ? undefined : look(press)
  if (!isOver) setTimeout(() => watch(press), LOOK_AGAIN_MS)
}

function look(press: Press) {
  const control = controlAt(press)
  if (press.seen?.control !== control) press.seen = { control, at: performance.now() }
  return press.seen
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
