import { useState } from 'react'
import { type LayoutChangeEvent, useWindowDimensions } from 'react-native'
import { type TypographyKey, typography } from '../theme/tokens'
import { widestWordWidth } from './wordWidth'

/** The font keeps at least this share of its size. Otherwise a name would look like the text below it. */
const MIN_FONT_SHARE = 0.6

/** Words up to this width fit everywhere, so there is no need to measure the available width. */
const ALWAYS_FITTING_WIDTH = 80

/**
 * Makes the font of a name smaller before one of its words would break in two. The text must be as wide as
 * its parent, not as its content, because the font size depends on the width.
 */
export function useFittingFont(text: string, variant: TypographyKey) {
  const { fontScale } = useWindowDimensions()
  const [availableWidth, setAvailableWidth] = useState(Number.POSITIVE_INFINITY)
  const { fontSize, lineHeight } = typography[variant]
  const wordWidth = widestWordWidth(text) * fontSize * fontScale
  const scale = Math.max(MIN_FONT_SHARE, Math.min(1, availableWidth / wordWidth))
  return {
    onLayout:
      wordWidth > ALWAYS_FITTING_WIDTH
        ? ({ nativeEvent }: LayoutChangeEvent) => setAvailableWidth(nativeEvent.layout.width)
        : undefined,
    fontStyle: scale < 1 && { fontSize: fontSize * scale, lineHeight: lineHeight * scale },
  }
}
