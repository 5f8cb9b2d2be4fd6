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

// A sheet that is made ahead is drawn again and again before it is first shown. The library takes
// what it reads of its own values then for a mistake of ours, and would warn at each drawing.
configureReanimatedLogger({ strict: false })

export const SheetView = Animated.View

export type SheetMotionOptions = { visible: boolean; isDialog: boolean; startsOpen: boolean }

/** How a sheet comes and goes: the styles of its scrim and of its panel. */
export function useSheetMotion({ visible, isDialog, startsOpen }: SheetMotionOptions) {
  const { reduced } = useMotion()
  const { height } = useWindowDimensions()
  /** 0 out of sight, 1 in place. */
  const progress = useSharedValue(startsOpen ? 1 : 0)
  useEffect(() => {
    if (reduced) progress.set(visible ? 1 : 0)
    else progress.set(visible ? arrival(isDialog) : departure())
  }, [visible, isDialog, reduced, progress])

  const fading = useAnimatedStyle(() => ({ opacity: progress.get() }))
  const entering = useAnimatedStyle(() => {
    const shown = progress.get()
    return isDialog
      ? { opacity: shown, transform: [{ scale: 0.96 + 0.04 * shown }] }
      : { opacity: 1, transform: [{ translateY: (1 - shown) * height }] }
  })
  return { fading, entering }
}

/** Whoever wants less motion has been asked already. */
const reduceMotion = ReduceMotion.Never

function arrival(isDialog: boolean): number {
  if (isDialog) {
    return withTiming(1, { duration: duration.base, easing: easingStandard, reduceMotion })
  }
  // Swinging past its place, the sheet would come loose from the window's edge.
  return withSpring(1, { ...easing.spring, overshootClamping: true, reduceMotion })
}

function departure(): number {
  return withTiming(0, { duration: duration.fast, easing: easingExit, reduceMotion })
}
