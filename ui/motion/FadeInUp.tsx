/*
 * Fades its children in while they move to their final position. Without an animation, because it
 * is disabled or motion is reduced, they stand there at once.
 */
import { type ReactNode, useState } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import { duration, easing } from '../theme/tokens'
import { AnimatedView, createAnimation } from './animation'
import { useMotion } from './motion'

type FadeInUpProps = {
  children?: ReactNode
  delay?: number
  /** How far below its final position it starts. With a negative distance, it starts above and moves down. */
  distance?: number
  style?: StyleProp<ViewStyle>
  enabled?: boolean
}

export function FadeInUp({
  children,
  delay = 0,
  distance = 8,
  style,
  enabled = true,
}: FadeInUpProps) {
  const { reduced } = useMotion()
  // Created on the first render only, so that rerenders don't restart it. Later changes of `delay`
  // or `distance` have no effect on a mounted view.
  const [animation] = useState(() =>
    createAnimation(
      {
        from: { opacity: 0, transform: [{ translateY: distance }] },
        to: { opacity: 1, transform: [{ translateY: 0 }] },
      },
      { ms: duration.base, curve: easing.standard, delayMs: delay },
    ),
  )
  return <AnimatedView style={[style, enabled && !reduced && animation]}>{children}</AnimatedView>
}
