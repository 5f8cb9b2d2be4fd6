import { useState } from 'react'
import { type LayoutChangeEvent, useWindowDimensions } from 'react-native'
import { type TypographyKey, typography } from '../theme/tokens'
import { widestWord } from './wordWidth'

/** Smaller, a name would look like the text below it. */
const SMALLEST = 0.6

/** A word up to this wide breaks nowhere, so that nobody has to measure its room. */
const NARROWEST_ROOM = 80

/**
 * Makes the letters of a name smaller before one of its words would break in two. For a text that is as
 * wide as its room, not as its letters: they follow its width.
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
