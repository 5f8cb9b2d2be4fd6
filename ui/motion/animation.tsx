import type { ViewStyle } from 'react-native'
import Animated, { css, cubicBezier } from 'react-native-reanimated'

/** A view that plays the animations in its style, without re-renders. */
export const AnimatedView = Animated.View

type TransformStep =
  | { translateX: number | string }
  | { translateY: number | string }
  /** In browsers, this can also be a CSS `calc()`. */
  | { scale: number | string }
  | { rotate: string }

type FrameStyle = { opacity?: number; transform?: TransformStep[] }

/** The keyframes of an animation: the view's style at "from", "to" or any percentage between them. */
export type Keyframes = Record<string, FrameStyle>

export type Timing = {
  ms: number
  curve: readonly [number, number, number, number] | 'linear' | 'ease-in-out'
  delayMs?: number
  /** Repeats the animation, either always from the start or alternately forwards and backwards. */
  repeats?: 'forever' | 'backAndForth'
  /** Keeps the style of the last keyframe when the animation has ended. */
  fillForwards?: boolean
}

/** Returns the style that animates a view. Create it once for all views with the same animation. */
export function createAnimation(
  frames: Keyframes,
  { ms, curve, delayMs, repeats, fillForwards }: Timing,
): ViewStyle {
  return {
    animationName: css.keyframes(frames),
    animationDuration: ms,
    animationTimingFunction: typeof curve === 'string' ? curve : cubicBezier(...curve),
    animationDelay: delayMs,
    animationFillMode: fillForwards ? 'both' : 'backwards',
    animationIterationCount: repeats ? 'infinite' : 1,
    animationDirection: repeats === 'backAndForth' ? 'alternate' : 'normal',
  } as ViewStyle
}

/** Returns the timing function of a transition. */
export const bezier = cubicBezier
