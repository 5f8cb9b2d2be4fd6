import { announce } from '@quorvex/platform/announce'
import { useEffect, useEffectEvent, useRef } from 'react'
import { ActivityIndicator, type StyleProp, StyleSheet, type ViewStyle } from 'react-native'
import { SwipeArea, SwipeView, useSwipeMotion } from '../motion/swipeMotion'
import { BORDER_WIDTH, INSET, THUMB_SIZE } from '../motion/swipeSize'
import { useSwipe } from '../motion/useSwipe'
import { Icon } from '../pictures/Icon'
import { Text } from '../text/Text'
import { useBreakpoint, useIsFlat } from '../theme/breakpoints'
import { useTheme } from '../theme/ThemeProvider'
import { layout, palette, radius, spacing } from '../theme/tokens'

type SwipeToConfirmProps = {
  label: string
  /**
   * How much it confirms, and at which price: read aloud after the label, and as it changes before who is there.
   * Seen there in a flat window, where it may be scrolled away elsewhere.
   */
  amount?: string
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

/**
 * From a phone's edges, besides the gutter: up to 40 points from there a swipe may be the system's own, which
 * goes back.
 */
const CLEAR_OF_EDGES = { marginHorizontal: 40 - layout.gutter.mobile }

/** Spends money: a press alone does nothing, the thumb has to be drawn to the end. */
export function SwipeToConfirm({
  label,
  amount,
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
  const { isMobile } = useBreakpoint()
  const isFlat = useIsFlat()
  const swipe = useSwipe({ onConfirm, onSwiping, loading, disabled })
  const { isBusy } = swipe
  const moving = useSwipeMotion(swipe, !disabled && !isBusy)

  // Readers tell nobody that what they are at has changed.
  const isAtHand = useRef(false)
  const tellChange = useEffectEvent(() => {
    if (isAtHand.current && amount && !disabled && !isBusy) announce(amount, 'polite')
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each change
  useEffect(() => tellChange(), [amount])

  const labelAndAmount = amount ? `${label}: ${amount}` : label
  const color = tone === 'money' ? colors.primary : colors.negative
  return (
    <SwipeArea
      swipe={swipe}
      testID={testID}
      accessible
      role="button"
      aria-label={labelAndAmount}
      aria-disabled={disabled}
      aria-busy={isBusy}
      accessibilityHint="Swipe right to confirm, or activate to confirm now"
      {...activation(swipe.activate)}
      onFocus={() => {
        isAtHand.current = true
      }}
      onBlur={() => {
        isAtHand.current = false
      }}
      style={[
        styles.track,
        {
          backgroundColor: colors.surfaceMuted,
          borderColor: disabled ? colors.border : color,
        },
        isMobile && CLEAR_OF_EDGES,
        style,
      ]}
    >
      <SwipeView
        style={[styles.fill, { backgroundColor: disabled ? undefined : color }, moving.fill]}
      />
      <SwipeView style={[styles.label, moving.label]}>
        <Text
          variant="bodyMedium"
          align="center"
          numberOfLines={2}
          style={{ color: disabled ? colors.textSecondary : color }}
        >
          {isBusy ? confirmingLabel : isFlat ? labelAndAmount : label}
        </Text>
      </SwipeView>
      <SwipeView
        style={[styles.thumb, { backgroundColor: disabled ? colors.border : color }, moving.thumb]}
      >
        {isBusy ? (
          <ActivityIndicator aria-hidden size="small" color={palette.white} />
        ) : (
          <Icon name="arrow-right" color={palette.white} />
        )}
      </SwipeView>
    </SwipeArea>
  )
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
    // Large letters take a second line.
    minHeight: TRACK_HEIGHT,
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
    // Round as the thumb, which stands at its end.
    borderTopRightRadius: radius.pill,
    borderBottomRightRadius: radius.pill,
    opacity: 0.18,
  },
  // In the room that the thumb leaves.
  label: { paddingLeft: THUMB_SIZE + 2 * INSET, paddingRight: spacing.lg, pointerEvents: 'none' },
  thumb: {
    position: 'absolute',
    left: INSET - BORDER_WIDTH,
    top: '50%',
    marginTop: -THUMB_SIZE / 2,
    width: THUMB_SIZE,
    height: THUMB_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: THUMB_SIZE / 2,
  },
})
