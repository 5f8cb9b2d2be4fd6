import { announce } from '@quorvex/platform/announce'
import { useEffect, useEffectEvent, useRef } from 'react'
import { ActivityIndicator, type StyleProp, StyleSheet, type ViewStyle } from 'react-native'
import { SwipeTrack, SwipeView, useSwipeMotion } from '../motion/swipeMotion'
import { BORDER_WIDTH, INSET, THUMB_SIZE } from '../motion/swipeSize'
import { useSwipe } from '../motion/useSwipe'
import { Icon } from '../pictures/Icon'
import { Text } from '../text/Text'
import { useBreakpoint, useIsVeryLowWindow } from '../theme/breakpoints'
import { useTheme } from '../theme/ThemeProvider'
import { layout, palette, radius, spacing } from '../theme/tokens'

type SwipeToConfirmProps = {
  label: string
  /**
   * The amount and the price that a swipe confirms. Screen readers read it after the label, and again if it
   * changes while the control has the focus. It is only visible in very low windows, where the player may
   * have scrolled away from the same figures above.
   */
  amount?: string
  confirmingLabel?: string
  /** Called once per swipe. Set `loading` while the operation that it starts is running. */
  onConfirm: () => void
  /**
   * Called when a finger comes down on the thumb and when it leaves. The price and the amount must not change
   * in between.
   */
  onSwiping?: (isSwiping: boolean) => void
  /** When this becomes false, the control can be used again. */
  loading?: boolean
  disabled?: boolean
  tone?: 'money' | 'destructive'
  style?: StyleProp<ViewStyle>
  testID?: string
}

const TRACK_HEIGHT = 56

/**
 * Together with the page's gutter, keeps the track 40 points away from the phone's edges. Closer to them, the
 * system may take a swipe as its "Back" gesture.
 */
const EDGE_MARGINS = { marginHorizontal: 40 - layout.gutter.mobile }

/** The control that spends money. The player must drag the thumb to the end: a mere press does nothing. */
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
  const isVeryLowWindow = useIsVeryLowWindow()
  const swipe = useSwipe({ onConfirm, onSwiping, loading, disabled })
  const { isBusy } = swipe
  const animatedStyles = useSwipeMotion(swipe, !disabled && !isBusy)

  // Screen readers don't announce changes of the focused control, so the app announces a new amount.
  const hasFocus = useRef(false)
  const announceAmount = useEffectEvent(() => {
    if (hasFocus.current && amount && !disabled && !isBusy) announce(amount, 'polite')
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: announce each new amount once
  useEffect(() => announceAmount(), [amount])

  const labelAndAmount = amount ? `${label}: ${amount}` : label
  const color = tone === 'money' ? colors.primary : colors.negative
  return (
    <SwipeTrack
      swipe={swipe}
      testID={testID}
      accessible
      role="button"
      aria-label={labelAndAmount}
      aria-disabled={disabled}
      aria-busy={isBusy}
      accessibilityHint="Swipe right to confirm, or activate to confirm now"
      {...activationProps(swipe.activate)}
      onFocus={() => {
        hasFocus.current = true
      }}
      onBlur={() => {
        hasFocus.current = false
      }}
      style={[
        styles.track,
        {
          backgroundColor: colors.surfaceMuted,
          borderColor: disabled ? colors.border : color,
        },
        isMobile && EDGE_MARGINS,
        style,
      ]}
    >
      <SwipeView
        style={[
          styles.fill,
          { backgroundColor: disabled ? undefined : color },
          animatedStyles.fill,
        ]}
      />
      <SwipeView style={[styles.label, animatedStyles.label]}>
        <Text
          variant="bodyMedium"
          align="center"
          numberOfLines={2}
          style={{ color: disabled ? colors.textSecondary : color }}
        >
          {isBusy ? confirmingLabel : isVeryLowWindow ? labelAndAmount : label}
        </Text>
      </SwipeView>
      <SwipeView
        style={[
          styles.thumb,
          { backgroundColor: disabled ? colors.border : color },
          animatedStyles.thumb,
        ]}
      >
        {isBusy ? (
          <ActivityIndicator aria-hidden size="small" color={palette.white} />
        ) : (
          <Icon name="arrow-right" color={palette.white} />
        )}
      </SwipeView>
    </SwipeTrack>
  )
}

type ClickEvent = { nativeEvent: { detail?: number } }

/**
 * Returns the props that let keys and screen readers confirm without a swipe. In browsers, mouse clicks and
 * taps also call `onClick`, but with a click count in `detail`. They are ignored, because a click must not
 * spend money.
 */
function activationProps(activate: () => void) {
  return {
    focusable: true,
    onClick: ({ nativeEvent }: ClickEvent) => {
      if (!nativeEvent.detail) activate()
    },
  }
}

const styles = StyleSheet.create({
  track: {
    // Only a minimum, because a large font may need a second line.
    minHeight: TRACK_HEIGHT,
    justifyContent: 'center',
    borderWidth: BORDER_WIDTH,
    borderRadius: radius.pill,
    overflow: 'hidden',
  },
  // Starts left of the track and moves in with the thumb, by a transform that needs no new layout.
  fill: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    right: '100%',
    width: '100%',
    // As round as the thumb, which covers this end.
    borderTopRightRadius: radius.pill,
    borderBottomRightRadius: radius.pill,
    opacity: 0.18,
  },
  // The padding keeps the label clear of the thumb.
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
