import type { ReactNode } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import Animated, { cubicBezier } from 'react-native-reanimated'
import { useMotion } from './motion'
import { duration, easing } from './tokens'

type PressScaleProps = {
  pressed: boolean
  scale?: number
  children?: ReactNode
  style?: StyleProp<ViewStyle>
}

const PRESSING = {
  transitionDuration: duration.instant,
  transitionTimingFunction: cubicBezier(...easing.standard),
}
const RELEASING = {
  transitionDuration: duration.fast,
  transitionTimingFunction: cubicBezier(...easing.exit),
}

/** Shrinks its children a little while they are pressed. */
export function PressScale({ pressed, scale = 0.97, children, style }: PressScaleProps) {
  const { reduced } = useMotion()
  const isShrunk = pressed && !reduced
  return (
    <Animated.View
      style={[
        style,
        { transform: [{ scale: isShrunk ? scale : 1 }] },
        !reduced && { transitionProperty: 'transform', ...(pressed ? PRESSING : RELEASING) },
      ]}
    >
      {children}
    </Animated.View>
  )
}
