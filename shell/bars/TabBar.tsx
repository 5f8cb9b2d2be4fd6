import { TAB_ITEM_HEIGHT } from '@quorvex/frame'
import { Icon, spacing, Text, useTheme } from '@quorvex/ui'
import { type Href, router } from 'expo-router'
import type { Tabs } from 'expo-router/js-tabs'
import { StackActions } from 'expo-router/react-navigation'
import type { ComponentProps } from 'react'
import { Pressable, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { NAV } from './navigation'

type TabBarProps = Parameters<NonNullable<ComponentProps<typeof Tabs>['tabBar']>>[0]
type TabRoute = TabBarProps['state']['routes'][number]

export function TabBar({ state, navigation }: TabBarProps) {
  const { colors } = useTheme().theme
  const { bottom } = useSafeAreaInsets()

  const press = (route: TabRoute, home: Href, isSelected: boolean) => {
    const event = navigation.emit({ type: 'tabPress', target: route.key, canPreventDefault: true })
    if (event.defaultPrevented) return
    if (!isSelected) return navigation.navigate(route.name)
    // The selected tab again: back to its first screen.
    // An order that was opened from another tab has none beneath it yet.
    if (bottomScreen(route) !== 'index') return router.dismissTo(home)
    const stack = route.state
    if (stack?.key && (stack.index ?? 0) > 0) {
      navigation.dispatch({ ...StackActions.popToTop(), target: stack.key })
    }
  }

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
      {state.routes.map((route, index) => {
        const tab = NAV.find(({ match }) => match === route.name)
        if (!tab) return null
        const isSelected = index === state.index
        const color = isSelected ? 'primary' : 'textTertiary'
        return (
          <Pressable
            key={route.key}
            role="tab"
            aria-selected={isSelected}
            aria-label={tab.label}
            onPress={() => press(route, tab.href, isSelected)}
            style={{
              flex: 1,
              minHeight: TAB_ITEM_HEIGHT,
              alignItems: 'center',
              justifyContent: 'center',
            }}
          >
            <Icon name={tab.icon} size={22} color={color} />
            <Text variant="label" color={color} style={{ fontSize: 10, letterSpacing: 0.4 }}>
              {tab.label}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

/** A stack reports its screens once they change: until then it shows what it was opened with. */
function bottomScreen({ state, params = {} }: TabRoute): unknown {
  if (state) return state.routes[0]?.name
  return 'screen' in params ? params.screen : 'index'
}
