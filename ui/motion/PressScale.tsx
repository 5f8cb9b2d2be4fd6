/*
 * Turns the `pressed` flag of its parent into a scale and lets a style transition animate the
 * change, so it needs no state or timers of its own.
 */
import type { ReactNode } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import { duration, easing } from '../theme/tokens'
import { AnimatedView, bezier } from './animation'
import { useMotion } from './motion'

type PressScaleProps = {
  pressed: boolean
  scale?: number
  children?: ReactNode
  style?: StyleProp<ViewStyle>
}

/**
 * The style that arrives with a change also times it: this one applies on the way down to `scale`,
 * `RELEASING` on the way back to 1.
 */
const PRESSING = {
  transitionDuration: `${duration.instant}ms`,
  transitionTimingFunction: bezier(...easing.standard),
} as const
const RELEASING = {
  transitionDuration: `${duration.fast}ms`,
  transitionTimingFunction: bezier(...easing.exit),
} as const

/** Shrinks its children slightly while they are pressed. */
export function PressScale({ pressed, scale = 0.97, children, style }: PressScaleProps) {
  const { reduced } = useMotion()
  // With reduced motion, the scale stays 1 and no transition is set.
  const isShrunk = pressed && !reduced
  return (
    <AnimatedView
      style={[
        style,
        { transform: [{ scale: isShrunk ? scale : 1 }] },
        !reduced && { transitionProperty: 'transform', ...(pressed ? PRESSING : RELEASING) },
      ]}
    >
      {children}
    </AnimatedView>
  )
}
