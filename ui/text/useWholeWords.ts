import { useState } from 'react'
import { type LayoutChangeEvent, useWindowDimensions } from 'react-native'
import { type TypographyKey, typography } from '../theme/tokens'
import { widestWord } from './wordWidth'

/** The font keeps at least this share of its size. Otherwise a name would look like the text below it. */
const SMALLEST = 0.6

/** Words up to this width fit everywhere, so there is no need to measure the available width. */
const NARROWEST_ROOM = 80

/**
 * Makes the font of a name smaller before one of its words would break in two. The text must be as wide as
 * its parent, not as its content, because the font size depends on the width.
 */
export function useWholeWords(text: string, variant: TypographyKey) {
  const { fontScale } = useWindowDimensions()
  const [room, setRoom] = useState(Number.POSITIVE_INFINITY)
  const { fontSize, lineHeight } = typography[variant]
  const widest = widestWord(text) * fontSize * fontScale
  const scale = Math.max(SMALLEST, Math.min(1, room / widest))
  return {
    onLayout:
      widest > NARROWEST_ROOM
        ? ({ nativeEvent }: LayoutChangeEvent) => setRoom(nativeEvent.layout.width)
        : undefined,
    letters: scale < 1 && { fontSize: fontSize * scale, lineHeight: lineHeight * scale },
  }
}
