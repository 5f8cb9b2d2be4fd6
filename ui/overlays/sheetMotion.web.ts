/*
 * Picks ready-made CSS animations for a sheet's scrim (`fading`) and panel (`entering`). The
 * animations are created once when the module loads, and the hook only chooses among them by
 * layout and visibility, so it keeps no animation state.
 */
import { View } from 'react-native'
import { createAnimation, type Keyframes } from '../motion/animation'
import { useMotion } from '../motion/motion'
import { duration, easing } from '../theme/tokens'
import type { SheetMotionOptions } from './sheetMotion'

/** CSS animates the sheet, so it doesn't stutter while the page is busy. */
export const SheetView = View

/** Looks like the spring on phones, which doesn't overshoot. */
const SHEET_OPENING = { ms: 280, curve: [0.22, 1, 0.36, 1] } as const
const DIALOG_OPENING = { ms: duration.base, curve: easing.standard } as const
const CLOSING = { ms: duration.fast, curve: easing.exit, stays: true } as const

const FADE: Keyframes = { from: { opacity: 0 }, to: { opacity: 1 } }
const SLIDE: Keyframes = {
  from: { transform: [{ translateY: '100vh' }] },
  to: { transform: [{ translateY: 0 }] },
}
/**
 * The same range as on phones, where the scale is 0.96 + 0.04 × openness.
 */
const GROW: Keyframes = {
  from: { opacity: 0, transform: [{ scale: 0.96 }] },
  to: { opacity: 1, transform: [{ scale: 1 }] },
}

/**
 * Swaps the ends, so a closing dialog shrinks from scale 1 to 0.96 while it fades out.
 */
const reversed = ({ from = {}, to = {} }: Keyframes): Keyframes => ({ from: to, to: from })

const SHEET = {
  opens: {
    fading: createAnimation(FADE, SHEET_OPENING),
    entering: createAnimation(SLIDE, SHEET_OPENING),
  },
  closes: {
    fading: createAnimation(reversed(FADE), CLOSING),
    entering: createAnimation(reversed(SLIDE), CLOSING),
  },
}
const DIALOG = {
  opens: {
    fading: createAnimation(FADE, DIALOG_OPENING),
    entering: createAnimation(GROW, DIALOG_OPENING),
  },
  closes: {
    fading: createAnimation(reversed(FADE), CLOSING),
    entering: createAnimation(reversed(GROW), CLOSING),
  },
}
const NO_ANIMATION = { fading: undefined, entering: undefined }

export function useSheetMotion({ visible, isDialog, startsOpen }: SheetMotionOptions) {
  const { reduced } = useMotion()
  // A sheet that starts open appears in place, without sliding in. As soon as `visible` is false,
  // the second condition fails and it closes with the usual animation, unless motion is reduced.
  if (reduced || (startsOpen && visible)) return NO_ANIMATION
  return (isDialog ? DIALOG : SHEET)[visible ? 'opens' : 'closes']
}
