import { View } from 'react-native'

/** The smallest size that a finger hits reliably. */
const FINGER = 44

/** Returns how far the touch area must extend above and below a control of this height. */
export const reachOf = (height: number) => Math.max(0, (FINGER - height) / 2)

type ReachProps = { y: number; x?: number }

/**
 * Extends the touch area of the control around it, without changing the layout. Browsers need this because
 * they ignore `hitSlop`. Phones need `hitSlop` as well, because they ignore touches outside the control's
 * bounds.
 */
export function Reach({ y, x = 0 }: ReachProps) {
  return <View style={{ position: 'absolute', top: -y, bottom: -y, left: -x, right: -x }} />
}
