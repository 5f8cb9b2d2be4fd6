import { type ReactNode, useEffect } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import Animated, {
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated'
import { easingStandard } from './easings'
import { useMotion } from './motion'
import { duration } from './tokens'

type FadeInUpProps = {
  children?: ReactNode
  delay?: number
  /** How far below its place it starts; a negative distance lets it sink into place. */
  distance?: number
  style?: StyleProp<ViewStyle>
  enabled?: boolean
}

export function FadeInUp({
  children,
  delay = 0,
  distance = 8,
  style,
  enabled = true,
}: FadeInUpProps) {
  const { reduced } = useMotion()
  const isActive = enabled && !reduced
  const progress = useSharedValue(isActive ? 0 : 1)

  useEffect(() => {
    const arrive = withTiming(1, {
      duration: duration.base,
      easing: easingStandard,
      reduceMotion: ReduceMotion.Never,
    })
    progress.set(isActive ? withDelay(delay, arrive, ReduceMotion.Never) : 1)
  }, [isActive, delay, progress])

  const arriving = useAnimatedStyle(() => ({
    opacity: progress.get(),
    transform: [{ translateY: (1 - progress.get()) * distance }],
  }))
  return <Animated.View style={[style, arriving]}>{children}</Animated.View>
}
