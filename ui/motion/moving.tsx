import type { ViewStyle } from 'react-native'
import Animated, { css, cubicBezier } from 'react-native-reanimated'

/** A view that the platform itself animates, by what stands in its style. */
export const MovingView = Animated.View

type Step =
  | { translateX: number | string }
  | { translateY: number | string }
  /** Browsers also reckon it out. */
  | { scale: number | string }
  | { rotate: string }

type Look = { opacity?: number; transform?: Step[] }

/** What a view looks like on its way: from, to, and at any percentage between. */
export type Frames = Record<string, Look>

export type Pace = {
  ms: number
  curve: readonly [number, number, number, number] | 'linear' | 'ease-in-out'
  delayMs?: number
  /** Again and again, from the start or back the same way. */
  repeats?: 'forever' | 'backAndForth'
  /** Keeps the last look once it is over. */
  stays?: boolean
}

/** The style of a view that moves. Made once for all views that move alike. */
export function movement(frames: Frames, { ms, curve, delayMs, repeats, stays }: Pace): ViewStyle {
  return {
    animationName: css.keyframes(frames),
    animationDuration: ms,
    animationTimingFunction: typeof curve === 'string' ? curve : cubicBezier(...curve),
    animationDelay: delayMs,
    animationFillMode: stays ? 'both' : 'backwards',
    animationIterationCount: repeats ? 'infinite' : 1,
    animationDirection: repeats === 'backAndForth' ? 'alternate' : 'normal',
  } as ViewStyle
}

/** The curve of a transition. */
export const bezier = cubicBezier
