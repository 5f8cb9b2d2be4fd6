import { useRef } from 'react'
import { StyleSheet, View } from 'react-native'
import { useTheme } from '../theme/ThemeProvider'
import { duration, easing, radius as radii } from '../theme/tokens'
import { useMotion } from './motion'
import { useFlash } from './useFlash'
import type { ValueFlashProps } from './ValueFlash'

const FADING = { duration: duration.flash, easing: `cubic-bezier(${easing.exit.join()})` }

/** Uses the browser's own animations, so that a flash needs no re-render. */
export function ValueFlash({
  value,
  direction,
  children,
  radius = radii.xs,
  style,
}: ValueFlashProps) {
  const { theme } = useTheme()
  const { reduced } = useMotion()
  const tint = useRef<View>(null)
  useFlash(value, () => {
    // In browsers, the ref of a `View` holds its DOM element.
    const element = tint.current as unknown as HTMLElement
    const isVisible = isOnScreen(element)
    if (isVisible) element.animate([{ opacity: reduced ? 0.5 : 1 }, { opacity: 0 }], FADING)
    return isVisible
  })

  const { tint: backgroundColor } = theme.tone[direction === 'down' ? 'negative' : 'positive']
  return (
    <View style={style}>
      <View ref={tint} style={[styles.tint, { borderRadius: radius, backgroundColor }]} />
      {children}
    </View>
  )
}

/**
 * Only visible values flash: lists also render rows outside the screen, and each running animation slows down
 * every frame of the page.
 */
function isOnScreen(element: HTMLElement): boolean {
  const { top, bottom } = element.getBoundingClientRect()
  return bottom > 0 && top < window.innerHeight
}

const styles = StyleSheet.create({
  tint: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: -4,
    right: -4,
    opacity: 0,
    pointerEvents: 'none',
  },
})
