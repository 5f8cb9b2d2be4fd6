import type { ReactNode } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import { useMotion } from './motion'
import { MovingView, movement } from './moving'

type PulseProps = { children?: ReactNode; style?: StyleProp<ViewStyle> }
type LivePulseProps = { color: string; size?: number }

// Made once, or a browser would restyle the page for each of a dozen placeholders.
const BREATHING = movement(
  { from: { opacity: 1 }, to: { opacity: 0.55 } },
  { ms: 1_100, curve: 'ease-in-out', repeats: 'backAndForth' },
)

const BLINKING = movement(
  { from: { opacity: 1 }, to: { opacity: 0.3 } },
  { ms: 800, curve: 'ease-in-out', repeats: 'backAndForth' },
)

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
