import { View } from 'react-native'

/** The smallest size that a finger hits reliably. */
const MIN_TOUCH_SIZE = 44

/** Returns how far the touch area must extend above and below a control of this height. */
export const touchExtensionFor = (height: number) => Math.max(0, (MIN_TOUCH_SIZE - height) / 2)

type TouchExtensionProps = { y: number; x?: number }

/**
 * Extends the touch area of the control around it, without changing the layout. Browsers need this because
 * they ignore `hitSlop`. Phones need `hitSlop` as well, because they ignore touches outside the control's
 * bounds.
 */
export function TouchExtension({ y, x = 0 }: TouchExtensionProps) {
  return <View style={{ position: 'absolute', top: -y, bottom: -y, left: -x, right: -x }} />
}
