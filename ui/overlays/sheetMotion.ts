import { useEffect } from 'react'
import { useWindowDimensions } from 'react-native'
import Animated, {
  configureReanimatedLogger,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated'
import { useMotion } from '../motion/motion'
import { easingExit, easingStandard } from '../theme/easings'
import { duration, easing } from '../theme/tokens'

// A sheet that is rendered in advance re-renders often before it is first shown. In strict mode, the library
// would log a warning each time, because it mistakes its own reads of shared values for the app's.
configureReanimatedLogger({ strict: false })

export const SheetView = Animated.View

export type SheetMotionOptions = { visible: boolean; isDialog: boolean; startsOpen: boolean }

/** Returns the animated styles of a sheet's scrim (`fading`) and of its panel (`entering`). */
export function useSheetMotion({ visible, isDialog, startsOpen }: SheetMotionOptions) {
  const { reduced } = useMotion()
  const { height } = useWindowDimensions()
  /** 0 is hidden, 1 is fully open. */
  const openness = useSharedValue(startsOpen ? 1 : 0)
  useEffect(() => {
    if (reduced) openness.set(visible ? 1 : 0)
    else openness.set(visible ? openingAnimation(isDialog) : closingAnimation())
  }, [visible, isDialog, reduced, openness])

  const fading = useAnimatedStyle(() => ({ opacity: openness.get() }))
  const entering = useAnimatedStyle(() => {
    const shown = openness.get()
    return isDialog
      ? { opacity: shown, transform: [{ scale: 0.96 + 0.04 * shown }] }
      : { opacity: 1, transform: [{ translateY: (1 - shown) * height }] }
  })
  return { fading, entering }
}

/** Never, because `useSheetMotion` already handles reduced motion. */
const reduceMotion = ReduceMotion.Never

function openingAnimation(isDialog: boolean): number {
  if (isDialog) {
    return withTiming(1, { duration: duration.base, easing: easingStandard, reduceMotion })
  }
  // If it overshot, the sheet would come off the window's bottom edge.
  return withSpring(1, { ...easing.spring, overshootClamping: true, reduceMotion })
}

function closingAnimation(): number {
  return withTiming(0, { duration: duration.fast, easing: easingExit, reduceMotion })
}
