/*
 * Draws a vertical rail with a dot for each entry of `complete`, and a coloured line that grows to
 * the current step. A change of `index` starts a timed change of the shared `progress` value,
 * which the animated style reads as the line's height. Dots and lines are placed absolutely from
 * the same two constants, so they stay aligned.
 */
import { AnimatedView, createAnimation, useMotion } from '@quorvex/ui'
import { Text, useTheme, View } from '@quorvex/wallet/kit'
import { useEffect } from 'react'
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated'

const DOT_SIZE = 12
/**
 * Measured from the top of one dot to the top of the next, which leaves a gap of 24 between dots
 * of 12.
 */
const DOT_DISTANCE = 36

/**
 * Applies to the current dot only, and not with reduced motion. The dot grows from 12 to 16.8 and
 * back.
 */
const PULSE = createAnimation(
  { from: { transform: [{ scale: 1 }] }, to: { transform: [{ scale: 1.4 }] } },
  { ms: 800, curve: 'ease-in-out', repeats: 'backAndForth' },
)

/**
 * `index` counts from 0, while the progress bar reports it from 1.
 */
type ProgressRailProps = { index: number; complete: boolean[] }

/** Shows the player's progress, with a dot for each step. */
export function ProgressRail({ index, complete }: ProgressRailProps) {
  const { theme } = useTheme()
  const { primary, border } = theme.colors
  const { ms, reduced } = useMotion()
  const progress = useSharedValue(0)
  useEffect(() => {
    progress.set(withTiming(index * DOT_DISTANCE, { duration: ms(300) }))
  }, [index, progress, ms])
  // Reads the shared value inside the animated style, so the line can move without rendering the
  // component again.
  const length = useAnimatedStyle(() => ({ height: progress.get() }))

  // Starts at the centre of the first dot, at 6, and is centred on 12 like the dots. At index 2
  // the height is 72, so the line ends at 78, the centre of the third dot.
  const line = { position: 'absolute', top: DOT_SIZE / 2, left: DOT_SIZE - 1, width: 2 } as const
  return (
    <View
      role="progressbar"
      aria-label="Wallet set-up"
      aria-valuenow={index + 1}
      aria-valuemin={1}
      aria-valuemax={complete.length}
      style={{ width: 2 * DOT_SIZE, marginTop: 56 }}
    >
      <View
        style={[
          line,
          { height: (complete.length - 1) * DOT_DISTANCE, backgroundColor: border.default },
        ]}
      />
      <Animated.View style={[line, { backgroundColor: primary.default }, length]} />
      {complete.map((isComplete, step) => (
        <AnimatedView
          key={step}
          style={[
            {
              position: 'absolute',
              top: step * DOT_DISTANCE,
              left: DOT_SIZE / 2,
              width: DOT_SIZE,
              height: DOT_SIZE,
              alignItems: 'center',
              justifyContent: 'center',
              borderRadius: DOT_SIZE / 2,
              backgroundColor: isComplete || step <= index ? primary.default : border.default,
            },
            step === index && !reduced && PULSE,
          ]}
        >
          {isComplete && step !== index && (
            <Text bold style={{ color: theme.colors.text.inverse, fontSize: 8, lineHeight: 10 }}>
              ✓
            </Text>
          )}
        </AnimatedView>
      ))}
    </View>
  )
}
