import { usePathname } from 'expo-router'
import { type ReactNode, useEffect } from 'react'
import { type GestureResponderEvent, View } from 'react-native'
import { isThere, SOON_MS } from './pressPlace'
import { followControls, forgetPlaces, hasJustCome, lookAnew } from './standing'

/** A part of a control that changes its look, like a heart that is filled, is no larger than this. */
const LARGEST_PART = 64

type Press = { at: number; x: number; y: number; page: string; met: Element[]; top: number }

let last: Press | undefined
let isSecond = false
let isLost = false

/** By the rules that `PressGuard.web.tsx` begins with. */
export function PressGuard({ children }: { children: ReactNode }) {
  const page = usePathname()
  useEffect(() => followControls(() => controls), [])
  return (
    // Whoever captures a press keeps it from all that lies within.
    <View
      style={{ flex: 1 }}
      onStartShouldSetResponderCapture={event => !isMeant(event, page)}
      onTouchEnd={lift}
      onTouchCancel={forget}
    >
      {children}
    </View>
  )
}

const controls = new Set<Element>()

/**
 * The `ref` of controls that do something in one press. Where they stand is followed: a phone can't be asked for all
 * that takes presses, as a browser can.
 */
export function standing(view: View | null) {
  const control = view as unknown as Element
  controls.add(control)
  return () => void controls.delete(control)
}

/** Whether the finger came down a moment before at this very place. Keys have none. */
export const isSecondPress = (press: { touches?: unknown; detail?: number } | undefined) =>
  isSecond && press?.touches !== undefined

/** What a player's own swipe brings under the finger is what the player looked for. */
function forget() {
  last = undefined
  forgetPlaces()
}

function lift({ nativeEvent: { pageX: x, pageY: y } }: GestureResponderEvent) {
  if (last && !isThere(last, { x, y }, 'finger')) forget()
  else if (!isLost) setTimeout(lookAnew)
}

function isMeant({ target, nativeEvent }: GestureResponderEvent, page: string): boolean {
  const { pageX: x, pageY: y, timestamp: at, touches } = nativeEvent
  // A second finger beside the first.
  if (touches.length > 1) return true
  const met = withParents(target as unknown as Element)
  const before = last
  isSecond = before !== undefined && at - before.at < SOON_MS && isThere(before, { x, y }, 'finger')
  // The page that a press has left stays under the finger until the next has slid over it.
  const isLeft = before?.page !== page
  const isReplaced = isSecond && before !== undefined && (isLeft || !isStillThere(before, met))
  const control = met.find(element => controls.has(element))
  isLost = isReplaced || (control !== undefined && hasJustCome(control, { x, y }, false))
  if (!isLost) last = { at, x, y, page, met, top: topOf(met[0]) }
  return !isLost
}

function isStillThere(before: Press, met: Element[]): boolean {
  const shared = met.findIndex(element => before.met.includes(element))
  if (shared === 0 || isPart(met[shared])) return true
  const [pressed] = before.met
  return (
    pressed?.isConnected === true &&
    Math.abs(topOf(pressed) - before.top) < 1 &&
    // What has come over it lies where the finger was.
    !(shared < 0 ? met : met.slice(0, shared)).some(element => holds(element, before))
  )
}

function withParents(element: Element | null): Element[] {
  return element ? [element, ...withParents(element.parentElement)] : []
}

function isPart(element: Element | undefined) {
  const { width, height } = element?.getBoundingClientRect() ?? {
    width: Infinity,
    height: Infinity,
  }
  return Math.max(width, height) <= LARGEST_PART
}

const topOf = (element: Element | undefined) => element?.getBoundingClientRect().top ?? 0

function holds(element: Element, { x, y }: Press) {
  const { left, right, top, bottom } = element.getBoundingClientRect()
  return left <= x && x <= right && top <= y && y <= bottom
}
