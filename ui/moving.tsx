import Animated, { css } from 'react-native-reanimated'

/** A view that the platform itself animates, by what stands in its style. */
export const MovingView = Animated.View

type Frame = { opacity: number }

/** What a view with this style goes through. Made once for all views that move alike. */
export function frames(from: Frame, to: Frame) {
  return { animationName: css.keyframes({ from, to }) }
}

export { cubicBezier } from 'react-native-reanimated'
