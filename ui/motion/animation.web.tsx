/*
 * Builds the same animations as the native module, but as CSS: transform steps become strings,
 * times get units, and the result is registered as a stylesheet rule.
 */
import { StyleSheet, View, type ViewStyle } from 'react-native'
import type { Keyframes, Timing } from './animation'

/** In browsers, every view can be animated. */
export const AnimatedView = View

/**
 * `delayMs` needs its default here, because it is put into a string: without it, the delay would
 * read "undefinedms".
 */
export function createAnimation(
  frames: Keyframes,
  { ms, curve, delayMs = 0, repeats, fillForwards }: Timing,
) {
  // For example, `{ opacity: 0, transform: [{ translateY: 8 }] }` becomes `{ opacity: 0,
  // transform: 'translateY(8px)' }`.
  const steps = Object.entries(frames).map(([keyframe, { transform, ...look }]) => [
    keyframe,
    transform ? { ...look, transform: transform.map(formatStep).join(' ') } : look,
  ])
  const animation = {
    animationKeyframes: [Object.fromEntries(steps)],
    animationDuration: `${ms}ms`,
    animationTimingFunction: typeof curve === 'string' ? curve : bezier(...curve),
    animationDelay: `${delayMs}ms`,
    animationFillMode: fillForwards ? 'both' : 'backwards',
    animationIterationCount: repeats ? 'infinite' : 1,
    animationDirection: repeats === 'backAndForth' ? 'alternate' : 'normal',
  } as unknown as ViewStyle
  // Browsers only support keyframes in a stylesheet, not in inline styles.
  return StyleSheet.create({ animation }).animation
}

/**
 * Expects one property per step and ignores others. Strings keep their own unit, and a scale has
 * none: 0.97 gives `scale(0.97)`.
 */
function formatStep(step: object): string {
  const [[name, value] = []] = Object.entries(step)
  const hasUnit = typeof value !== 'number' || name === 'scale'
  return `${name}(${value}${hasUnit ? '' : 'px'})`
}

export function bezier(...points: readonly [number, number, number, number]) {
  return `cubic-bezier(${points.join()})`
}
