/*
 * Turns the theme's Bézier control points into easing functions for Reanimated.
 */
import { Easing } from 'react-native-reanimated'
import { easing } from './tokens'

export const easingStandard = Easing.bezier(...easing.standard)
export const easingExit = Easing.bezier(...easing.exit)
