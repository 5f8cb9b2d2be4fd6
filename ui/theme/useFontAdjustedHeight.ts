import { useWindowDimensions } from 'react-native'

/** How much more height a form with a keypad needs if the font is twice as large. The keys don't grow. */
const HEIGHT_PER_FONT_SCALE = 400

/** In narrower windows, text needs more lines, as if the font were larger. */
const DEFAULT_WIDTH = 360

/**
 * Returns the window's height, minus the extra height that a form with a keypad needs for a larger font. It
 * is known before the first layout, so nothing moves after the form has appeared.
 */
export function useFontAdjustedHeight(): number {
  const { width, height, fontScale } = useWindowDimensions()
  const textScale = fontScale * Math.max(1, DEFAULT_WIDTH / width)
  return height - HEIGHT_PER_FONT_SCALE * Math.max(0, textScale - 1)
}
