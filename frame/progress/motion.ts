/*
 * Defines the animations of overlays, replaced texts and progress marks as shared constants that
 * components add to their style arrays. The marks leave theirs out when the player prefers reduced
 * motion.
 */
import { createAnimation } from '@quorvex/ui'

/**
 * Starts fast and slows down towards the end.
 */
const EASE_OUT = [0.33, 1, 0.68, 1] as const
const EASE_IN_OUT = [0.45, 0, 0.55, 1] as const

/** For an overlay that slides in from below. */
export const slideUp = createAnimation(
  { from: { transform: [{ translateY: '100%' }] }, to: { transform: [{ translateY: '0%' }] } },
  { ms: 420, curve: EASE_OUT },
)

/** For the content of the overlay, which appears a little later. */
export const fadeInContent = createAnimation(
  {
    from: { opacity: 0, transform: [{ translateY: 10 }] },
    to: { opacity: 1, transform: [{ translateY: 0 }] },
  },
  { ms: 260, delayMs: 180, curve: EASE_OUT },
)

/** For a text that replaces the last one. */
export const replaceText = createAnimation(
  {
    from: { opacity: 0, transform: [{ translateY: 14 }] },
    to: { opacity: 1, transform: [{ translateY: 0 }] },
  },
  { ms: 190, curve: EASE_OUT },
)

/**
 * Grows past its final size, to 1.14 at about 190 of the 340 ms, and then settles at 1.
 */
export const popIn = createAnimation(
  {
    from: { transform: [{ scale: 0 }] },
    '56%': { transform: [{ scale: 1.14 }] },
    to: { transform: [{ scale: 1 }] },
  },
  { ms: 340, curve: EASE_OUT },
)

/**
 * Running back and forth avoids a jump from the large, faint end to the start.
 */
export const pulse = createAnimation(
  {
    from: { opacity: 0.3, transform: [{ scale: 1 }] },
    to: { opacity: 0.1, transform: [{ scale: 1.3 }] },
  },
  { ms: 1_100, curve: EASE_IN_OUT, repeats: 'backAndForth' },
)

/**
 * 360 degrees looks the same as 0, and the linear curve keeps the speed constant across each
 * repeat.
 */
export const rotate = createAnimation(
  { from: { transform: [{ rotate: '0deg' }] }, to: { transform: [{ rotate: '360deg' }] } },
  { ms: 950, curve: 'linear', repeats: 'forever' },
)
