import { type ReactNode, useEffect, useRef, useState } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import Animated, { css, cubicBezier } from 'react-native-reanimated'
import { useMotion } from './motion'
import { useTheme } from './ThemeProvider'
import { duration, easing, radius as radii } from './tokens'

export type ValueFlashProps = {
  value: string | number | null | undefined
  direction?: 'up' | 'down'
  children?: ReactNode
  radius?: number
  style?: StyleProp<ViewStyle>
}

/** A price that changes all the time would otherwise never stop flashing. */
const SHORTEST_PAUSE_MS = 1_500

// One for all flashes: with one of its own for each, a browser would restyle the page every time.
const FADE = css.keyframes({ from: { opacity: 1 }, to: { opacity: 0 } })
const FAINT_FADE = css.keyframes({ from: { opacity: 0.5 }, to: { opacity: 0 } })

const FADING = {
  animationDuration: duration.flash,
  animationTimingFunction: cubicBezier(...easing.exit),
} as const

/** A short tint behind a value that changed. */
export function ValueFlash({
  value,
  direction,
  children,
  radius = radii.xs,
  style,
}: ValueFlashProps) {
  const { theme } = useTheme()
  const { reduced } = useMotion()
  const lastValue = useRef(value)
  const [flash, setFlash] = useState<{ startedAt: number; tint: string }>()
  const tint = theme.tone[direction === 'down' ? 'negative' : 'positive'].tint

  useEffect(() => {
    const previous = lastValue.current
    lastValue.current = value
    if (Object.is(previous, value) || previous === undefined || previous === null) return
    const startedAt = Date.now()
    if (flash && startedAt - flash.startedAt < SHORTEST_PAUSE_MS) return
    setFlash({ startedAt, tint })
  }, [value, tint, flash])

  return (
    <View style={style}>
      {/* Drawn only once there is something to show: a board mounts hundreds of these. */}
      {flash && (
        <Animated.View
          key={flash.startedAt}
          style={[
            {
              position: 'absolute',
              top: 0,
              bottom: 0,
              left: -4,
              right: -4,
              borderRadius: radius,
              backgroundColor: flash.tint,
              opacity: 0,
              pointerEvents: 'none',
              animationName: reduced ? FAINT_FADE : FADE,
            },
            FADING,
          ]}
        />
      )}
      {children}
    </View>
  )
}
