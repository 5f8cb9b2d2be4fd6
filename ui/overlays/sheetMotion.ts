import { useWindowDimensions } from 'react-native'
import Animated, { useAnimatedStyle } from 'react-native-reanimated'
import { type SheetProgressOptions, useSheetProgress } from './useSheetProgress'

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
