import type { ReactNode } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import { useMotion } from './motion'
import { frames, MovingView } from './moving'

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
  ...frames({ opacity: 1 }, { opacity: 0.55 }),
  animationDuration: '1100ms',
} as const

const BLINKING = {
  ...BACK_AND_FORTH,
  ...frames({ opacity: 1 }, { opacity: 0.3 }),
  animationDuration: '800ms',
} as const

/** Lets a placeholder breathe while its content loads. */
export function Pulse({ children, style }: PulseProps) {
  const { reduced } = useMotion()
  return (
    <MovingView style={[style, reduced ? { opacity: 0.85 } : BREATHING]}>{children}</MovingView>
  )
}

/** The dot that marks what happens right now. */
export function LivePulse({ color, size = 6 }: LivePulseProps) {
  const { reduced } = useMotion()
  const dot = { width: size, height: size, borderRadius: size / 2, backgroundColor: color }
  return <MovingView style={[dot, !reduced && BLINKING]} />
}
