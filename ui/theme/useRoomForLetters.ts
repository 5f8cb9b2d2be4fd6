import { useWindowDimensions } from 'react-native'

/** What letters twice as large take of a form with a keypad. Its keys keep their size. */
const TAKEN_BY_LETTERS = 400

/** In a narrower window the same words take more lines. */
const USUAL_WIDTH = 360

/**
 * How high the window is to a form with a keypad, had the device's letters their usual size. Known before the
 * form is laid out: nothing in it moves once it shows.
 */
export function useRoomForLetters(): number {
  const { width, height, fontScale } = useWindowDimensions()
  const letters = fontScale * Math.max(1, USUAL_WIDTH / width)
  return height - TAKEN_BY_LETTERS * Math.max(0, letters - 1)
}
