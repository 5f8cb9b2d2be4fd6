/** What moves under a player's finger. */
import { onTop } from './eyes'
import { type Box, everyBox } from './layout'
import { textOf, type View } from './views'

const LONG_ENOUGH_MS = 100
const FAR = 10

type Place = { top: number; middle: number; since: number }

let places = new WeakMap<View, Place>()
let moved: string[] = []

/** From now on. Gives each control that has moved once it could be pressed. */
export function watchControls(): string[] {
  places = new WeakMap()
  moved = []
  return moved
}

export function noteMoves(windows: Box[]) {
  const now = Date.now()
  for (const { view, x, y: top, width } of everyBox(windows.slice(-1).map(onTop))) {
    if (!(view.props.onClick || view.type === 'TextInput') || width === 0) continue
    // One that grows around its middle stays under the finger.
    const middle = x + width / 2
    const before = places.get(view)
    const hasMoved =
      before && Math.max(Math.abs(before.top - top), Math.abs(before.middle - middle)) > FAR
    if (hasMoved && now - before.since > LONG_ENOUGH_MS) {
      moved.push(view.props.accessibilityLabel ?? view.props['aria-label'] ?? textOf(view))
    }
    if (!before || hasMoved) places.set(view, { top, middle, since: now })
  }
}
