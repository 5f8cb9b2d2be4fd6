import { router } from 'expo-router'
import type { Tabs } from 'expo-router/js-tabs'
import { StackActions } from 'expo-router/react-navigation'
import type { ComponentProps } from 'react'
import { NAV } from './navigation'
import { TabButtons } from './TabButtons'

type TabBarProps = Parameters<NonNullable<ComponentProps<typeof Tabs>['tabBar']>>[0]
type TabRoute = TabBarProps['state']['routes'][number]

/** The tabs of the navigator. */
export function TabBar({ state, navigation }: TabBarProps) {
  const press = (name: string) => {
    const route = state.routes.find(each => each.name === name)
    const tab = NAV.find(({ match }) => match === name)
    if (!route || !tab) return
    const event = navigation.emit({ type: 'tabPress', target: route.key, canPreventDefault: true })
    if (event.defaultPrevented) return
    if (route !== state.routes[state.index]) return navigation.navigate(name)
    // The selected tab again: back to its first screen.
    // An order that was opened from another tab has none beneath it yet.
    if (bottomScreen(route) !== 'index') return router.dismissTo(tab.href)
    const stack = route.state
    if (stack?.key && (stack.index ?? 0) > 0) {
      navigation.dispatch({ ...StackActions.popToTop(), target: stack.key })
    }
  }
  return <TabButtons selected={state.routes[state.index]?.name} onPress={press} />
}

/** A stack reports its screens once they change: until then it shows what it was opened with. */
function bottomScreen({ state, params = {} }: TabRoute): unknown {
  if (state) return state.routes[0]?.name
  return 'screen' in params ? params.screen : 'index'
}
