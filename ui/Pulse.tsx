import type { ReactNode } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import Animated, { css } from 'react-native-reanimated'
import { useMotion } from './motion'

type PulseProps = { children?: ReactNode; style?: StyleProp<ViewStyle> }
type LivePulseProps = { color: string; size?: number }

const BACK_AND_FORTH = {
  animationTimingFunction: 'ease-in-out',
  animationIterationCount: 'infinite',
  animationDirection: 'alternate',
} as const

// Made once, or a browser would restyle the page for each of a dozen placeholders.
const BREATHING = {
  ...BACK_AND_FORTH,
  animationName: css.keyframes({ from: { opacity: 1 }, to: { opacity: 0.55 } }),
  animationDuration: 1_100,
} as const

const BLINKING = {
  ...BACK_AND_FORTH,
  animationName: css.keyframes({ from: { opacity: 1 }, to: { opacity: 0.3 } }),
  animationDuration: 800,
} as const

/** Lets a placeholder breathe while its content loads. */
export function Pulse({ children, style }: PulseProps) {
  const { reduced } = useMotion()
  return (
    <Animated.View style={[style, reduced ? { opacity: 0.85 } : BREATHING]}>
      {children}
    </Animated.View>
  )
}

/** The dot that marks what happens right now. */
export function LivePulse({ color, size = 6 }: LivePulseProps) {
  const { reduced } = useMotion()
  const dot = { width: size, height: size, borderRadius: size / 2, backgroundColor: color }
  return <Animated.View style={[dot, !reduced && BLINKING]} />
}
