import { useWindowDimensions } from 'react-native'
import Animated, { configureReanimatedLogger, useAnimatedStyle } from 'react-native-reanimated'
import { type SheetProgressOptions, useSheetProgress } from './useSheetProgress'

// A sheet that is made ahead is drawn again and again before it is first shown. The library takes
// what it reads of its own values then for a mistake of ours, and would warn at each drawing.
configureReanimatedLogger({ strict: false })

export const SheetView = Animated.View

/** How a sheet comes and goes: the styles of its scrim and of its panel. */
export function useSheetMotion(options: SheetProgressOptions) {
  const { isDialog } = options
  const { height } = useWindowDimensions()
  const progress = useSheetProgress(options)
  const fading = useAnimatedStyle(() => ({ opacity: progress.get() }))
  const entering = useAnimatedStyle(() => {
    const shown = progress.get()
    return isDialog
      ? { opacity: shown, transform: [{ scale: 0.96 + 0.04 * shown }] }
      : { opacity: 1, transform: [{ translateY: (1 - shown) * height }] }
  })
  return { fading, entering }
}
