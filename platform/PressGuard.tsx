import { usePathname } from 'expo-router'
import type { ReactNode } from 'react'
import { type GestureResponderEvent, View } from 'react-native'
import { DOUBLE_PRESS_MS, isSamePlace, type Point } from './doublePress'

/** Up to this size, an element can be a control whose icon is replaced when it is pressed, like a heart. */
const LARGEST_ICON_BUTTON = 64

/** `path` holds the pressed element and its ancestors, `top` the element's position. */
type Press = Point & { at: number; page: string; path: Element[]; top: number }

let lastPress: Press | undefined
let isSecond = false

/** Drops the second of two quick presses at one place when the first has brought another control there. */
export function PressGuard({ children }: { children: ReactNode }) {
  const page = usePathname()
  return (
    // A responder that captures a touch keeps it from everything inside.
    <View
      style={{ flex: 1 }}
      onStartShouldSetResponderCapture={event => isMisdirected(event, page)}
      onTouchEnd={forgetAfterSwipe}
      onTouchCancel={() => {
        lastPress = undefined
      }}
    >
      {children}
    </View>
  )
}

/** Whether this press is the second of two quick ones at the same place. False for a press by key. */
export const isSecondPress = (press: { touches?: unknown; detail?: number } | undefined) =>
  isSecond && press?.touches !== undefined

/**
 * Forgets the last press after a swipe, because the next one is meant for the control that the swipe has
 * brought to this place.
 */
function forgetAfterSwipe({ nativeEvent: { pageX: x, pageY: y } }: GestureResponderEvent) {
  if (lastPress && !isSamePlace(lastPress, { x, y }, 'finger')) lastPress = undefined
}

function isMisdirected({ target, nativeEvent }: GestureResponderEvent, page: string): boolean {
  const { pageX: x, pageY: y, timestamp: at, touches } = nativeEvent
  // Ignore the other fingers of a gesture.
  if (touches.length > 1) return false
  const path = pathOf(target as unknown as Element)
  isSecond =
    lastPress !== undefined &&
    at - lastPress.at < DOUBLE_PRESS_MS &&
    isSamePlace(lastPress, { x, y }, 'finger')
  // Also drop the press if the page has changed. The old page still receives presses until the new one has
  // slid over it, so the pressed control may still be there.
  if (isSecond && lastPress && (lastPress.page !== page || !isStillThere(lastPress, path)))
    return true
  lastPress = { at, x, y, page, path, top: topOf(path[0]) }
  return false
}

function isStillThere(before: Press, path: Element[]): boolean {
  const shared = path.findIndex(element => before.path.includes(element))
  if (shared === 0 || isIconButton(path[shared])) return true
  const [pressed] = before.path
  return (
    pressed?.isConnected === true &&
    Math.abs(topOf(pressed) - before.top) < 1 &&
    // An element that covers the position of the first press must be new. Otherwise it would have received
    // that press.
    !(shared < 0 ? path : path.slice(0, shared)).some(element => contains(element, before))
  )
}

function pathOf(element: Element | null): Element[] {
  return element ? [element, ...pathOf(element.parentElement)] : []
}

function isIconButton(element: Element | undefined) {
  const { width, height } = element?.getBoundingClientRect() ?? {
    width: Infinity,
    height: Infinity,
  }
  return Math.max(width, height) <= LARGEST_ICON_BUTTON
}

const topOf = (element: Element | undefined) => element?.getBoundingClientRect().top ?? 0

function contains(element: Element, { x, y }: Point) {
  const { left, right, top, bottom } = element.getBoundingClientRect()
  return left <= x && x <= right && top <= y && y <= bottom
}
