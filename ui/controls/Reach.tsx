import { View } from 'react-native'

/** What a finger hits without aiming. */
const FINGER = 44

/** How much a control of this height lacks above and below. */
export const reachOf = (height: number) => Math.max(0, (FINGER - height) / 2)

type ReachProps = { y: number; x?: number }

/**
 * Stands in a small control, and makes it larger for fingers, not for the eye. Browsers ignore `hitSlop`,
 * and phones what stands out of a control: it takes both.
 */
export function Reach({ y, x = 0 }: ReachProps) {
  return <View style={{ position: 'absolute', top: -y, bottom: -y, left: -x, right: -x }} />
}
