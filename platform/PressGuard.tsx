import { usePathname } from 'expo-router'
import type { ReactNode } from 'react'
import { type GestureResponderEvent, View } from 'react-native'
import { isThere, SOON_MS } from './pressPlace'

/** A part of a control that changes its look, like a heart that is filled, is no larger than this. */
const LARGEST_PART = 64

/** `path` holds the pressed element and all that it lies in. */
type Press = { at: number; x: number; y: number; page: string; path: Element[]; top: number }

let last: Press | undefined
let isSecond = false

/** Of two quick presses at one place, the second is dropped when the first has brought another control there. */
export function PressGuard({ children }: { children: ReactNode }) {
  const page = usePathname()
  return (
    // A responder that captures a touch keeps it from everything inside.
    <View
      style={{ flex: 1 }}
      onStartShouldSetResponderCapture={event => isMisdirected(event, page)}
      onTouchEnd={forgetSwipe}
      onTouchCancel={() => {
        last = undefined
      }}
    >
      {children}
    </View>
  )
}

/** Whether the finger came down a moment before at this very place. Keys have none. */
export const isSecondPress = (press: { touches?: unknown; detail?: number } | undefined) =>
  isSecond && press?.touches !== undefined

/** What a swipe brings to this place is what the player looks for. */
function forgetSwipe({ nativeEvent: { pageX: x, pageY: y } }: GestureResponderEvent) {
  if (last && !isThere(last, { x, y }, 'finger')) last = undefined
}

function isMisdirected({ target, nativeEvent }: GestureResponderEvent, page: string): boolean {
  const { pageX: x, pageY: y, timestamp: at, touches } = nativeEvent
  // A second finger beside the first.
  if (touches.length > 1) return false
  const path = pathOf(target as unknown as Element)
  isSecond = last !== undefined && at - last.at < SOON_MS && isThere(last, { x, y }, 'finger')
  // The page that a press has left stays under the finger until the next has slid over it.
  if (isSecond && last && (last.page !== page || !isStillThere(last, path))) return true
  last = { at, x, y, page, path, top: topOf(path[0]) }
  return false
}

function isStillThere(before: Press, path: Element[]): boolean {
  const shared = path.findIndex(element => before.path.includes(element))
  if (shared === 0 || isPart(path[shared])) return true
  const [pressed] = before.path
  return (
    pressed?.isConnected === true &&
    Math.abs(topOf(pressed) - before.top) < 1 &&
    // Nothing has come over it.
    !(shared < 0 ? path : path.slice(0, shared)).some(element => holds(element, before))
  )
}

function pathOf(element: Element | null): Element[] {
  return element ? [element, ...pathOf(element.parentElement)] : []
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
