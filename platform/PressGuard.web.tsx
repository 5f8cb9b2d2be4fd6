import { type ReactNode, useEffect } from 'react'
import { isThere, SOON_MS } from './pressPlace'
import { followControls, forgetPlaces, hasJustCome, isSliding, lookAnew } from './standing'

/** What takes presses. Whatever else is pressed, a blank place or a text, leads nowhere. */
const CONTROLS = 'a, button, input, select, textarea, label, [tabindex]'

type Press = {
  at: number
  x: number
  y: number
  control: Element | null
  /** What stood at the very point: browsers let a finger press what it comes down beside. */
  stood: Element | null
  isDisabled: boolean
}

/**
 * Figures change in place. What moves the controls of a page are elements that come and go, a window that gets
 * another size. It is over soon.
 */
let changedAt = 0
const SETTLES_IN_MS = 1_000

function noteChange() {
  changedAt = performance.now()
}

let last: Press | undefined
let isSecond = false
let isLost = false

/**
 * A press belongs to the control that was in sight when the finger came down: what has just taken the place of another
 * one gets none until there was time to see it. What the player's own press or scrolling has brought counts at once,
 * only not where that press was. What is held down presses once, and only what it came down on.
 */
export function PressGuard({ children }: { children: ReactNode }) {
  useEffect(() => {
    for (const name of PRESSING) window.addEventListener(name, judge, { capture: true })
    for (const name of SCROLLING) window.addEventListener(name, forget, PASSIVE)
    window.addEventListener('scroll', followScroll, PASSIVE)
    window.addEventListener('keydown', judgeKey, { capture: true })
    const changes = new MutationObserver(noteChange)
    changes.observe(document.body, { childList: true, subtree: true })
    window.visualViewport?.addEventListener('resize', noteChange)
    const stop = followControls(
      () => document.querySelectorAll(CONTROLS),
      () => performance.now() - changedAt < SETTLES_IN_MS,
    )
    return () => {
      stop()
      window.visualViewport?.removeEventListener('resize', noteChange)
      changes.disconnect()
      window.removeEventListener('scroll', followScroll, PASSIVE)
      for (const name of SCROLLING) window.removeEventListener(name, forget, PASSIVE)
      for (const name of PRESSING) window.removeEventListener(name, judge, { capture: true })
      window.removeEventListener('keydown', judgeKey, { capture: true })
    }
  }, [])
  return children
}

/** A browser knows its controls by itself. */
export const standing = undefined

/** Whether the finger came down a moment before at this very place, or the key on this very control. */
export const isSecondPress = () => isSecond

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

/** Browsers take a finger's press back when it scrolls. */
const SCROLLING = ['wheel', 'pointercancel'] as const
const PASSIVE = { capture: true, passive: true }

/** What a player's own scrolling brings under the pointer is what the player looked for. */
function forget() {
  last = undefined
  forgetPlaces()
}

/** How high each list was when it last scrolled, and how far it had come. */
const lists = new WeakMap<Element, { height: number; way: number }>()
const wayOf = ({ scrollLeft, scrollTop }: Element) => scrollLeft + scrollTop

/** A list that becomes shorter or longer scrolls by itself in the next frame. */
const FRAME_MS = 200

/** Players scroll with keys, bars and aids of all kinds, too: only what the page does by itself is told apart. */
function followScroll({ target }: Pick<Event, 'target'>) {
  const list = target instanceof Element ? target : document.documentElement
  const { scrollHeight: height } = list
  const isChanged = (lists.get(list)?.height ?? height) !== height
  lists.set(list, { height, way: wayOf(list) })
  if (isSliding()) return noteChange()
  if (!isChanged || performance.now() - changedAt > FRAME_MS) forgetPlaces()
}

/** Whether a list around it has scrolled. Aids that scroll and press at once are ahead of the browser's news. */
function hearScrolling(control: Element | null): boolean {
  if (!control) return false
  const hasScrolled = wayOf(control) !== (lists.get(control)?.way ?? 0)
  if (hasScrolled) followScroll({ target: control })
  return hearScrolling(control.parentElement) || hasScrolled
}

function judge(event: Event) {
  if (event.type === 'pointerdown') meet(event as PointerEvent)
  if (event.type === 'click') {
    // Pressed by a key, by the app or by what reads the page aloud.
    if ((event as PointerEvent).detail === 0) return
    if (hasChanged(event as PointerEvent)) isLost = true
    // What the press sets off may keep the page busy: the moment counts from its end.
    if (!isLost) {
      setTimeout(() => {
        if (last) last.at = performance.now()
      })
      // Measured any earlier, the page would have to be laid out once more before it is drawn.
      requestAnimationFrame(() => setTimeout(lookAnew))
    }
  }
  if (!isLost) return
  event.stopPropagation()
  // Nothing is focused, ticked or opened by the browser itself either. A finger may still scroll.
  if (!event.type.startsWith('touch')) event.preventDefault()
}

/** No call takes longer than that, and few players wait for it. */
const LONGEST_ANSWER_MS = 30_000

function meet({ target, timeStamp, clientX: x, clientY: y, isPrimary, pointerType }: PointerEvent) {
  if (!isPrimary) return
  const isMouse = pointerType === 'mouse'
  const before = last && isThere(last, { x, y }, isMouse ? 'mouse' : 'finger') ? last : undefined
  isSecond = before !== undefined && timeStamp - before.at < SOON_MS
  const control = controlOf(target)
  const isReplaced = isSecond && before !== undefined && controlAt(before) !== before.stood
  const isWaiting = before !== undefined && timeStamp - before.at < LONGEST_ANSWER_MS
  const hasCome = () => control !== null && hasJustCome(control, { x, y }, isWaiting)
  isLost = isReplaced || (hasCome() && (!hearScrolling(control) || hasCome()))
  // A lost press starts nothing: the moment of the one before it goes on.
  if (isLost) return
  // A mouse meets what it points at. To look there, the page may have to be laid out.
  const stood = isMouse ? control : controlAt({ x, y })
  last = { at: timeStamp, x, y, control, stood, isDisabled: isDisabled(control) }
}

/**
 * A finger's press goes to what stands there when it is lifted. And whatever presses leaves a field first, which
 * may enable the control that it meets.
 */
function hasChanged({ target, pointerType }: PointerEvent) {
  if (!last) return false
  const isEnabledSince = last.isDisabled && !isDisabled(last.control)
  return isEnabledSince || (pointerType === 'touch' && controlOf(target) !== last.control)
}

const isDisabled = (control: Element | null) =>
  control?.matches(':disabled, [aria-disabled=true]') === true

const controlAt = ({ x, y }: { x: number; y: number }) => controlOf(document.elementFromPoint(x, y))

const controlOf = (target: EventTarget | null) =>
  target instanceof Element ? target.closest(CONTROLS) : null

let held: { target: EventTarget | null; at: number } | undefined

/**
 * A key presses once, where it came down: not again while it is held, nor what has the focus since. In a text
 * it goes on writing.
 */
function judgeKey(event: KeyboardEvent) {
  const { key, target, repeat, timeStamp: at } = event
  if (key !== 'Enter' && key !== ' ') return
  const isSame = held?.target === target
  if (!repeat) {
    isSecond = held !== undefined && isSame && at - held.at < SOON_MS
    held = { target, at }
  } else if (!isSame || isPress(event)) {
    event.preventDefault()
    event.stopPropagation()
  }
}

/** Browsers let Space press when it is let go, and Enter each time that it is heard. */
const isPress = ({ key, target }: KeyboardEvent) =>
  key === 'Enter' && !(target instanceof HTMLTextAreaElement)
