import type { ReactNode } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import { AnimatedView, createAnimation } from './animation'
import { useMotion } from './motion'

type PulseProps = { children?: ReactNode; style?: StyleProp<ViewStyle> }
type LivePulseProps = { color: string; size?: number }

// Created once, because each new animation makes browsers recalculate the styles of the whole page.
const BREATHING = createAnimation(
  { from: { opacity: 1 }, to: { opacity: 0.55 } },
  { ms: 1_100, curve: 'ease-in-out', repeats: 'backAndForth' },
)

const BLINKING = createAnimation(
  { from: { opacity: 1 }, to: { opacity: 0.3 } },
  { ms: 800, curve: 'ease-in-out', repeats: 'backAndForth' },
)

/** Fades a placeholder in and out while its content loads. */
export function Pulse({ children, style }: PulseProps) {
  const { reduced } = useMotion()
  return (
    <AnimatedView style={[style, reduced ? { opacity: 0.85 } : BREATHING]}>{children}</AnimatedView>
  )
}

/** The blinking dot beside something that is live. */
export function LivePulse({ color, size = 6 }: LivePulseProps) {
  const { reduced } = useMotion()
  const dot = { width: size, height: size, borderRadius: size / 2, backgroundColor: color }
  return <AnimatedView style={[dot, !reduced && BLINKING]} />
}
