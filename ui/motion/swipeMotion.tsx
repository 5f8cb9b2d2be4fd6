import { useEffect } from 'react'
import { View, type ViewProps } from 'react-native'
import { GestureDetector } from 'react-native-gesture-handler'
import Animated, {
  Easing,
  Extrapolation,
  interpolate,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated'
import { useMotion } from './motion'
import { FILL_OFFSET, maxTravel } from './swipeSize'
import type { useSwipe } from './useSwipe'

type Swipe = ReturnType<typeof useSwipe>

export const SwipeView = Animated.View

/** The track on which the player drags the thumb. */
export function SwipeTrack({ swipe, ...track }: ViewProps & { swipe: Swipe }) {
  return (
    <GestureDetector gesture={swipe.gesture}>
      <View
        {...track}
        onLayout={({ nativeEvent }) => swipe.travel.set(maxTravel(nativeEvent.layout.width))}
      />
    </GestureDetector>
  )
}

/** Returns the styles that make the parts of the control follow the finger. */
export function useSwipeMotion({ offset, travel, isBusy }: Swipe, isWaiting: boolean) {
  const pulse = useIdlePulse(isWaiting)
  const thumb = useAnimatedStyle(() => {
    const pulseStrength = fadeOut(offset.get(), 0.15 * travel.get())
    return {
      transform: [{ translateX: offset.get() }, { scale: 1 + 0.06 * pulse.get() * pulseStrength }],
    }
  })
  const fill = useAnimatedStyle(() => ({
    transform: [{ translateX: offset.get() + FILL_OFFSET }],
  }))
  const label = useAnimatedStyle(() => ({
    // The label fades out as the thumb passes it. While the operation runs, it is visible again and shows the
    // progress.
    opacity: isBusy ? 1 : fadeOut(offset.get(), 0.55 * travel.get()),
  }))
  return { thumb, fill, label }
}

/** Returns 1 at the start, falling to 0 at `end`. */
function fadeOut(offset: number, end: number): number {
  'worklet'
  return interpolate(offset, [0, end], [1, 0], Extrapolation.CLAMP)
}

/** Returns a value that swings between 0 and 1 while the control waits to be used. */
function useIdlePulse(isWaiting: boolean) {
  const { reduced } = useMotion()
  const pulse = useSharedValue(0)
  const isPulsing = isWaiting && !reduced
  useEffect(() => {
    const reduceMotion = ReduceMotion.Never
    const breath = { duration: 700, easing: Easing.inOut(Easing.quad), reduceMotion }
    pulse.set(
      isPulsing
        ? withRepeat(withTiming(1, breath), -1, true, undefined, reduceMotion)
        : withTiming(0, { duration: 150, reduceMotion }),
    )
  }, [isPulsing, pulse])
  return pulse
}
