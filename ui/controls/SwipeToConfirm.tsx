import { useEffect } from 'react'
import { ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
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
import { useMotion } from '../motion/motion'
import { useSwipe } from '../motion/useSwipe'
import { Icon } from '../pictures/Icon'
import { Text } from '../text/Text'
import { useTheme } from '../theme/ThemeProvider'
import { palette, radius } from '../theme/tokens'

type SwipeToConfirmProps = {
  label: string
  confirmingLabel?: string
  /** Called once per swipe. The operation it starts is what `loading` tells of. */
  onConfirm: () => void
  /** While a finger draws the thumb, what it confirms must not change. */
  onSwiping?: (isSwiping: boolean) => void
  /** Once it ends, the control can be used again. */
  loading?: boolean
  disabled?: boolean
  tone?: 'money' | 'destructive'
  style?: StyleProp<ViewStyle>
  testID?: string
}

const TRACK_HEIGHT = 56
const THUMB_SIZE = 48
const INSET = 4
const BORDER_WIDTH = 1

/** Spends money: a press alone does nothing, the thumb has to be drawn to the end. */
export function SwipeToConfirm({
  label,
  confirmingLabel = 'Placing…',
  onConfirm,
  onSwiping,
  loading = false,
  disabled = false,
  tone = 'money',
  style,
  testID,
}: SwipeToConfirmProps) {
  const { colors } = useTheme().theme
  const swipe = useSwipe({ onConfirm, onSwiping, loading, disabled })
  const { offset, travel, isBusy } = swipe
  const pulse = useIdlePulse(!disabled && !isBusy)

  const thumbStyle = useAnimatedStyle(() => {
    const stillness = fadeOut(offset.get(), 0.15 * travel.get())
    return {
      transform: [{ translateX: offset.get() }, { scale: 1 + 0.06 * pulse.get() * stillness }],
    }
  })
  const fillStyle = useAnimatedStyle(() => ({
    transform: [{ translateX: offset.get() + THUMB_SIZE + 2 * INSET - BORDER_WIDTH }],
  }))
  const labelStyle = useAnimatedStyle(() => ({
    // The thumb has passed the label by then, and the player waits for its news.
    opacity: isBusy ? 1 : fadeOut(offset.get(), 0.55 * travel.get()),
  }))

  const color = tone === 'money' ? colors.primary : colors.negative
  return (
    <GestureDetector gesture={swipe.gesture} touchAction="pan-y">
      <View
        testID={testID}
        accessible
        role="button"
        aria-label={label}
        aria-disabled={disabled}
        aria-busy={isBusy}
        accessibilityHint="Swipe right to confirm, or activate to confirm now"
        {...activation(swipe.activate)}
        onLayout={event => {
          const width = event.nativeEvent.layout.width
          travel.set(Math.max(width - 2 * INSET - THUMB_SIZE, 1))
        }}
        style={[
          styles.track,
          {
            backgroundColor: colors.surfaceMuted,
            borderColor: disabled ? colors.border : color,
          },
          style,
        ]}
      >
        <Animated.View
          style={[styles.fill, { backgroundColor: disabled ? undefined : color }, fillStyle]}
        />
        <Animated.View style={[styles.label, labelStyle]}>
          <Text
            variant="bodyMedium"
            align="center"
            numberOfLines={1}
            style={{ color: disabled ? colors.textSecondary : color }}
          >
            {isBusy ? confirmingLabel : label}
          </Text>
        </Animated.View>
        <Animated.View
          style={[styles.thumb, { backgroundColor: disabled ? colors.border : color }, thumbStyle]}
        >
          {isBusy ? (
            <ActivityIndicator aria-hidden size="small" color={palette.white} />
          ) : (
            <Icon name="arrow-right" color={palette.white} />
          )}
        </Animated.View>
      </View>
    </GestureDetector>
  )
}

/** From 1 at the start down to 0 at `end`, and 0 beyond. */
function fadeOut(offset: number, end: number): number {
  'worklet'
  return interpolate(offset, [0, end], [1, 0], Extrapolation.CLAMP)
}

/** Breathes between 0 and 1 while the control waits to be used. */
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

type ClickEvent = { nativeEvent: { detail?: number } }

/**
 * What a view needs to hear of keys and screen readers. Browsers report the clicks of a pointer
 * here too, but those they count in `detail`; such a click must not spend money.
 */
function activation(activate: () => void) {
  return {
    focusable: true,
    onClick: ({ nativeEvent }: ClickEvent) => {
      if (!nativeEvent.detail) activate()
    },
  }
}

const styles = StyleSheet.create({
  track: {
    height: TRACK_HEIGHT,
    justifyContent: 'center',
    borderWidth: BORDER_WIDTH,
    borderRadius: radius.pill,
    overflow: 'hidden',
  },
  // Waits to the left of the track and is drawn in with the thumb, without a new layout.
  fill: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    right: '100%',
    width: '100%',
    opacity: 0.18,
  },
  label: { paddingHorizontal: THUMB_SIZE + 2 * INSET, pointerEvents: 'none' },
  thumb: {
    position: 'absolute',
    left: INSET - BORDER_WIDTH,
    top: INSET - BORDER_WIDTH,
    width: THUMB_SIZE,
    height: THUMB_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: THUMB_SIZE / 2,
  },
})
