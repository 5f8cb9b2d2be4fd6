import { View } from 'react-native'
import { useMotion } from '../motion/motion'
import { type Frames, movement } from '../motion/moving'
import { duration, easing } from '../theme/tokens'
import type { SheetMotionOptions } from './sheetMotion'

/** CSS animates the sheet, so it doesn't stutter while the page is busy. */
export const SheetView = View

/** Looks like the spring on phones, which doesn't overshoot. */
const ARRIVING = { ms: 280, curve: [0.22, 1, 0.36, 1] } as const
const APPEARING = { ms: duration.base, curve: easing.standard } as const
const LEAVING = { ms: duration.fast, curve: easing.exit, stays: true } as const

const FADE: Frames = { from: { opacity: 0 }, to: { opacity: 1 } }
const SLIDE: Frames = {
  from: { transform: [{ translateY: '100vh' }] },
  to: { transform: [{ translateY: 0 }] },
}
const GROW: Frames = {
  from: { opacity: 0, transform: [{ scale: 0.96 }] },
  to: { opacity: 1, transform: [{ scale: 1 }] },
}

const backwards = ({ from = {}, to = {} }: Frames): Frames => ({ from: to, to: from })

const SHEET = {
  opens: { fading: movement(FADE, ARRIVING), entering: movement(SLIDE, ARRIVING) },
  closes: {
    fading: movement(backwards(FADE), LEAVING),
    entering: movement(backwards(SLIDE), LEAVING),
  },
}
const DIALOG = {
  opens: { fading: movement(FADE, APPEARING), entering: movement(GROW, APPEARING) },
  closes: {
    fading: movement(backwards(FADE), LEAVING),
    entering: movement(backwards(GROW), LEAVING),
  },
}
const AT_ONCE = { fading: undefined, entering: undefined }

export function useSheetMotion({ visible, isDialog, startsOpen }: SheetMotionOptions) {
  const { reduced } = useMotion()
  if (reduced || (startsOpen && visible)) return AT_ONCE
  return (isDialog ? DIALOG : SHEET)[visible ? 'opens' : 'closes']
}
