/*
 * Draws a floating pill with two buttons, one that presents the slip and one that clears it. It
 * reads the first selection from the slip store and renders nothing without one, or on wide
 * desktops. Since the selection is deferred, the bar can appear and disappear slightly later than
 * the store changes.
 */
import { SLIP_BAR_HEIGHT, useSlip } from '@quorvex/exchange/slip'
import { useTabBarHeight } from '@quorvex/frame'
import {
  elevation,
  Icon,
  radius,
  spacing,
  Text,
  useBreakpoint,
  useTheme,
  withAlpha,
} from '@quorvex/ui'
import { useDeferredValue } from 'react'
import { Pressable, type StyleProp, View, type ViewStyle } from 'react-native'

/** Floats above the tabs while the slip contains an outcome, and opens the slip. */
export function SlipBar() {
  // All hooks run before the early return below, because React needs the same hooks in the same
  // order on every render.
  const { theme } = useTheme()
  const { isDesktopFull } = useBreakpoint()
  // Added to the bottom offset, so that the absolutely positioned bar sits just above the tabs.
  const tabBarHeight = useTabBarHeight()
  // Deferred, so that a tap on a price opens the ticket before this bar renders.
  const selection = useDeferredValue(useSlip(({ selections }) => selections[0]))
  const present = useSlip(slip => slip.present)
  const clear = useSlip(slip => slip.clear)
  // On wide desktops, `SlipRail` shows the ticket beside the page.
  if (isDesktopFull || !selection) return null

  // The first button takes all the remaining width, which makes most of the pill open the slip and
  // leaves "Clear" only the room it needs.
  return (
    <View
      style={[
        elevation(theme, 1),
        {
          position: 'absolute',
          left: spacing.lg,
          right: spacing.lg,
          bottom: tabBarHeight + spacing.sm,
          flexDirection: 'row',
          height: SLIP_BAR_HEIGHT,
          borderWidth: 0,
          borderRadius: radius.pill,
          backgroundColor: theme.colors.primary,
        },
      ]}
    >
      <Pressable
        role="button"
        aria-label="Review slip, 1 selection"
        onPress={present}
        style={[BUTTON_STYLE, { flex: 1, paddingLeft: spacing.lg }]}
      >
        <Icon name="ticket" size={18} color="textInverse" />
        <Text variant="bodyMedium" color="textInverse" numberOfLines={1} style={{ flex: 1 }}>
          {selection.action === 'sell' ? 'Selling · 1 position' : '1 selection'}
        </Text>
        <Text variant="bodyMedium" color="textInverse">
          Review
        </Text>
        <Icon name="arrow-right" size={16} color="textInverse" />
      </Pressable>
      <View
        style={{
          width: 1,
          marginVertical: spacing.md,
          backgroundColor: withAlpha(theme.colors.textInverse, 0.3),
        }}
      />
      <Pressable
        role="button"
        aria-label="Clear slip"
        onPress={clear}
        style={[BUTTON_STYLE, { paddingRight: spacing.lg }]}
      >
        <Text variant="bodyMedium" color="textInverse">
          Clear
        </Text>
      </Pressable>
    </View>
  )
}

/**
 * Shared by both buttons. Each one overrides the padding on its outer side, where the pill's round
 * end needs more room; the specific side wins over `paddingHorizontal`.
 */
const BUTTON_STYLE: StyleProp<ViewStyle> = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: spacing.sm,
  paddingHorizontal: spacing.md,
}
