import { useLayoutEffect, useState } from 'react'
import { Keyboard, useWindowDimensions } from 'react-native'
import { useBreakpoint } from '../theme/breakpoints'
import { duration, spacing } from '../theme/tokens'
import { rectOf, topClearOf, usePlacesToKeepClear } from './keepClear'
import { useNativeOverlayCount } from './nativeOverlays'

/** A higher strip contains cards, not choices, and toasts may cover it. */
const HIGHEST_STRIP = 64

/**
 * Returns the top position for toasts of this height: near the top of the window, but below the controls that
 * the player uses next. See `useKeepClear`.
 */
export function useToastTop(height: number): number {
  const { isDesktop } = useBreakpoint()
  const window = useWindowDimensions()
  const places = usePlacesToKeepClear()
  const isPageCovered = useNativeOverlayCount() > 0
  const usualTop = isDesktop ? spacing.xl : spacing['3xl']
  const [top, setTop] = useState<number>(usualTop)

  useLayoutEffect(() => {
    if (height === 0) return
    let isOver = false
    const look = async () => {
      const rects = await Promise.all(
        places.map(async ({ view, use }) => ({ use, ...(await rectOf(view)) })),
      )
      const beneath = rects.filter(
        ({ use, x, width, height }) =>
          // A sheet covers the buttons of the page, so toasts may cover them, too.
          (use === 'typed' || (!isPageCovered && height <= HIGHEST_STRIP)) &&
          Math.max(x - window.width / 2, window.width / 2 - x - width) < TOAST_WIDTH / 2,
      )
      if (!isOver) setTop(topClearOf(beneath, usualTop, height, spacing.sm))
    }
    const keepClear = () => void look()
    keepClear()
    // Fields move when the on-screen keyboard opens, and while a page or a sheet is still opening.
    const keyboard = Keyboard.addListener('keyboardDidShow', keepClear)
    const atRest = setTimeout(keepClear, duration.slow)
    return () => {
      isOver = true
      keyboard.remove()
      clearTimeout(atRest)
    }
  }, [places, isPageCovered, height, usualTop, window.width])

  return top
}

export const TOAST_WIDTH = 420
