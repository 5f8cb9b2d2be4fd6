/*
 * Draws one button for each entry in TABS and keeps no state. TabBar supplies the name of the
 * selected route and handles presses, including those on the tab that is already selected, so this
 * component reports each press without filtering.
 */
import { TAB_ITEM_HEIGHT } from '@quorvex/frame'
import { Icon, spacing, Text, useTheme } from '@quorvex/ui'
import { Pressable, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { TABS } from './navigation'

type TabButtonsProps = { selected: string | undefined; onPress: (name: string) => void }

/** The tab bar at the bottom on phones. */
export function TabButtons({ selected, onPress }: TabButtonsProps) {
  const { colors } = useTheme().theme
  // The larger of inset and spacing is used, not their sum: with an inset of 0 the buttons still
  // keep `spacing.sm` below them, and a larger inset replaces it.
  const { bottom } = useSafeAreaInsets()
  return (
    <View
      role="tablist"
      style={{
        flexDirection: 'row',
        paddingTop: spacing.sm,
        paddingBottom: Math.max(bottom, spacing.sm),
        borderTopWidth: 1,
        borderTopColor: colors.border,
        backgroundColor: colors.surface,
      }}
    >
      {TABS.map(({ label, icon, segment }) => {
        // `segment` has to equal the route's name in the navigator, since it is compared here and
        // passed to `onPress`. If `selected` is undefined, no tab is marked.
        const isSelected = segment === selected
        const color = isSelected ? 'primary' : 'textSecondary'
        return (
          <Pressable
            key={segment}
            role="tab"
            aria-selected={isSelected}
            aria-label={label}
            onPress={() => onPress(segment)}
            style={{
              flex: 1,
              minHeight: TAB_ITEM_HEIGHT,
              alignItems: 'center',
              justifyContent: 'center',
            }}
          >
            <Icon name={icon} size={22} color={color} />
            <Text variant="label" color={color} style={{ fontSize: 10, letterSpacing: 0.4 }}>
              {label}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}
