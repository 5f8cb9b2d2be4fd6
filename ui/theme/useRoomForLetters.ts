import { useWindowDimensions } from 'react-native'

/** How much more height a form with a keypad needs if the font is twice as large. The keys don't grow. */
const TAKEN_BY_LETTERS = 400

/** In narrower windows, text needs more lines, as if the font were larger. */
const USUAL_WIDTH = 360

/**
 * Returns the window's height, minus the extra height that a form with a keypad needs for a larger font. It
 * is known before the first layout, so nothing moves after the form has appeared.
 */
export function useRoomForLetters(): number {
  const { width, height, fontScale } = useWindowDimensions()
  const letters = fontScale * Math.max(1, USUAL_WIDTH / width)
  return height - TAKEN_BY_LETTERS * Math.max(0, letters - 1)
}
