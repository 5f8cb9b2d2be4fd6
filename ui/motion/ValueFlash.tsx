import { type ReactNode, useEffect, useRef, useState } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { useTheme } from '../theme/ThemeProvider'
import { duration, easing, radius as radii } from '../theme/tokens'
import { useMotion } from './motion'
import { MovingView, movement } from './moving'

export type ValueFlashProps = {
  value: string | number | null | undefined
  direction?: 'up' | 'down'
  children?: ReactNode
  radius?: number
  style?: StyleProp<ViewStyle>
}

/** A price that changes all the time would otherwise never stop flashing. */
const SHORTEST_PAUSE_MS = 1_500

const FADING = { ms: duration.flash, curve: easing.exit }
const FADE = movement({ from: { opacity: 1 }, to: { opacity: 0 } }, FADING)
const FAINT_FADE = movement({ from: { opacity: 0.5 }, to: { opacity: 0 } }, FADING)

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
        <MovingView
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
            },
            reduced ? FAINT_FADE : FADE,
          ]}
        />
      )}
      {children}
    </View>
  )
}
