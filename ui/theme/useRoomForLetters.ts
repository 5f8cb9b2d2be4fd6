import { useWindowDimensions } from 'react-native'

/** In a narrower window the same words take more lines. */
const USUAL_WIDTH = 360

/** How high the window is to what is written in it: to letters twice as large, half as high. */
export function useRoomForLetters(): number {
  const { width, height, fontScale } = useWindowDimensions()
  return (height * Math.min(1, width / USUAL_WIDTH)) / fontScale
}
