import { useLayoutEffect, useState } from 'react'
import { Keyboard, useWindowDimensions } from 'react-native'
import { useBreakpoint } from '../theme/breakpoints'
import { duration, spacing } from '../theme/tokens'
import { useNativeOverlayCount } from './nativeOverlays'
import { rectOf, topBelow, useUncoveredViews } from './uncoveredViews'

/** A higher strip contains cards, not choices, and toasts may cover it. */
const MAX_STRIP_HEIGHT = 64

/**
 * Returns the top position for toasts of this height: near the top of the window, but below the controls that
 * the player uses next. See `useKeepUncovered`.
 */
export function useToastTop(height: number): number {
  const { isDesktop } = useBreakpoint()
  const window = useWindowDimensions()
  const uncoveredViews = useUncoveredViews()
  const isPageCovered = useNativeOverlayCount() > 0
  const usualTop = isDesktop ? spacing.xl : spacing['3xl']
  const [top, setTop] = useState<number>(usualTop)

  useLayoutEffect(() => {
    if (height === 0) return
    let isCancelled = false
    const measure = async () => {
      const rects = await Promise.all(
        uncoveredViews.map(async ({ view, use }) => ({ use, ...(await rectOf(view)) })),
      )
      const obstacles = rects.filter(
        ({ use, x, width, height }) =>
          // A sheet covers the buttons of the page, so toasts may cover them, too.
          (use === 'typed' || (!isPageCovered && height <= MAX_STRIP_HEIGHT)) &&
          Math.max(x - window.width / 2, window.width / 2 - x - width) < TOAST_WIDTH / 2,
      )
      if (!isCancelled) setTop(topBelow(obstacles, usualTop, height, spacing.sm))
    }
    const updateTop = () => void measure()
    updateTop()
    // Fields move when the on-screen keyboard opens, and while a page or a sheet is still opening.
    const keyboard = Keyboard.addListener('keyboardDidShow', updateTop)
    const timer = setTimeout(updateTop, duration.slow)
    return () => {
      isCancelled = true
      keyboard.remove()
      clearTimeout(timer)
    }
  }, [uncoveredViews, isPageCovered, height, usualTop, window.width])

  return top
}

export const TOAST_WIDTH = 420
