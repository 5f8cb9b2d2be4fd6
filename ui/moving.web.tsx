/*
 * Builds a keyframes style and an easing string, so that a plain `View` can move in browsers.
 */
import { View } from 'react-native'

/** Browsers animate any view. */
export const MovingView = View

type Frame = { opacity: number }

export function frames(from: Frame, to: Frame) {
  return { animationKeyframes: [{ from, to }] }
}

export function cubicBezier(...points: [number, number, number, number]) {
  return `cubic-bezier(${points.join()})`
}
