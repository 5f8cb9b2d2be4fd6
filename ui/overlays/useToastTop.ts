import { useLayoutEffect, useState } from 'react'
import { Keyboard, useWindowDimensions } from 'react-native'
import { useTypedFields } from '../controls/typing'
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
  const fields = useTypedFields()
  const places = usePlacesToKeepClear()
  const isPageCovered = useNativeOverlayCount() > 0
  const usualTop = isDesktop ? spacing.xl : spacing['3xl']
  const [top, setTop] = useState<number>(usualTop)

  useLayoutEffect(() => {
    if (height === 0) return
    let isOver = false
    const look = async () => {
      // Nothing is pressed on a page beneath a sheet.
      const controls = isPageCovered ? [] : await Promise.all(places.map(rectOf))
      const used = controls.filter(control => control.height <= HIGHEST_STRIP)
      used.push(...(await Promise.all(fields.map(rectOf))))
      const beneath = used.filter(
        ({ x, width }) =>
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
  }, [fields, places, isPageCovered, height, usualTop, window.width])

  return top
}

export const TOAST_WIDTH = 420
