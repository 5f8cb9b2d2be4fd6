import { useLayoutEffect, useState } from 'react'
import { Keyboard, useWindowDimensions } from 'react-native'
import { useTypedField } from '../controls/typing'
import { useBreakpoint } from '../theme/breakpoints'
import { duration, spacing } from '../theme/tokens'

/** Where toasts of this height begin: near the top, but below a field there that is typed into. */
export function useToastTop(height: number): number {
  const { isDesktop } = useBreakpoint()
  const window = useWindowDimensions()
  const field = useTypedField()
  const [fieldEnd, setFieldEnd] = useState<number>()
  const usualTop = isDesktop ? spacing.xl : spacing['3xl']

  useLayoutEffect(() => {
    setFieldEnd(undefined)
    if (!field || height === 0) return
    const keepClear = () =>
      field.measureInWindow((x, y, fieldWidth, fieldHeight) => {
        const farFromMiddle = Math.max(x - window.width / 2, window.width / 2 - x - fieldWidth)
        const isCovered =
          farFromMiddle < TOAST_WIDTH / 2 && y < usualTop + height && y + fieldHeight > usualTop
        setFieldEnd(isCovered ? y + fieldHeight : undefined)
      })
    keepClear()
    // The on-screen keyboard moves the field, and so does a sheet that is still opening.
    const keyboard = Keyboard.addListener('keyboardDidShow', keepClear)
    const atRest = setTimeout(keepClear, duration.slow)
    return () => {
      keyboard.remove()
      clearTimeout(atRest)
    }
  }, [field, height, usualTop, window.width])

  return fieldEnd === undefined ? usualTop : fieldEnd + spacing.sm
}

export const TOAST_WIDTH = 420
