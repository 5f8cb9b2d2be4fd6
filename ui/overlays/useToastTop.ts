import { useLayoutEffect, useState } from 'react'
import { Keyboard, useWindowDimensions } from 'react-native'
import { useBreakpoint } from '../theme/breakpoints'
import { duration, spacing } from '../theme/tokens'
import { rectOf, topClearOf, usePlacesToKeepClear } from './keepClear'
import { useNativeOverlayCount } from './nativeOverlays'

/** Higher than this, a strip holds cards rather than choices. */
const HIGHEST_STRIP = 64

/**
 * Where toasts of this height begin: near the top, but below what the player uses there: the way back, a
 * strip of choices, or a field that is typed into or to be corrected.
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
          // Nothing is pressed on a page beneath a sheet.
          (use === 'typed' || (!isPageCovered && height <= HIGHEST_STRIP)) &&
          Math.max(x - window.width / 2, window.width / 2 - x - width) < TOAST_WIDTH / 2,
      )
      if (!isOver) setTop(topClearOf(beneath, usualTop, height, spacing.sm))
    }
    const keepClear = () => void look()
    keepClear()
    // The on-screen keyboard moves a field, and so does a page or a sheet that is still opening.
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
