/*
 * Lays a coloured view behind the children and fades it out after a change of `value`. `useFlash`
 * reports the change, the callback stores a new flash in state, and the rerender mounts a view
 * whose animation starts by itself.
 */
import { type ReactNode, useState } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { useTheme } from '../theme/ThemeProvider'
import { duration, easing, radius as radii } from '../theme/tokens'
import { AnimatedView, createAnimation } from './animation'
import { useMotion } from './motion'
import { useFlash } from './useFlash'

export type ValueFlashProps = {
  value: string | number | null | undefined
  direction?: 'up' | 'down'
  children?: ReactNode
  radius?: number
  style?: StyleProp<ViewStyle>
}

const FADING = { ms: duration.flash, curve: easing.exit }
/**
 * Neither fade keeps its last frame, so afterwards the view returns to its own style. That is why
 * its opacity there is 0: otherwise the tint would reappear in full.
 */
const FADE = createAnimation({ from: { opacity: 1 }, to: { opacity: 0 } }, FADING)
const FAINT_FADE = createAnimation({ from: { opacity: 0.5 }, to: { opacity: 0 } }, FADING)

/** Flashes a tint behind a value when it changes. */
export function ValueFlash({
  value,
  direction,
  children,
  radius = radii.xs,
  style,
}: ValueFlashProps) {
  const { theme } = useTheme()
  const { reduced } = useMotion()
  // `startedAt` serves as the view's key, so a later flash mounts a new view and starts from the
  // beginning. `tint` is stored with it, so a running flash keeps its colour when `direction`
  // changes.
  const [flash, setFlash] = useState<{ startedAt: number; tint: string }>()
  // Without a direction, the tint is the positive one.
  const { tint } = theme.tone[direction === 'down' ? 'negative' : 'positive']
  useFlash(value, () => {
    setFlash({ startedAt: Date.now(), tint })
    return true
  })

  return (
    <View style={style}>
      {/* Rendered only after the first change, because a board mounts hundreds of these. */}
      {flash && (
        <AnimatedView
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
