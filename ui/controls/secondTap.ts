import type { GestureResponderEvent } from 'react-native'

const SECOND_TAP_MS = 300
const SAME_PLACE_PX = 24

let lastTap = { at: 0, x: 0, y: 0 }

/**
 * Whether a hasty finger has come down twice. What its first tap changed stands under the second:
 * the next step's button, or the one that confirms.
 */
export function isSecondTap(event: GestureResponderEvent | undefined): boolean {
  const { pageX: x, pageY: y, detail }: Tap = event?.nativeEvent ?? {}
  // A key was pressed.
  if (x === undefined || y === undefined) return false
  const at = Date.now()
  const isSoon = at - lastTap.at < SECOND_TAP_MS
  const isThere = Math.hypot(x - lastTap.x, y - lastTap.y) < SAME_PLACE_PX
  lastTap = { at, x, y }
  // Browsers count the clicks of a pointer by themselves, and know better. Others are keys.
  return isSoon && isThere && (detail === undefined || detail > 1)
}

type Tap = { pageX?: number; pageY?: number; detail?: number }
