import { useNavigationContainerRef } from 'expo-router'
import type { Tabs } from 'expo-router/js-tabs'
import { StackActions } from 'expo-router/react-navigation'
import type { ComponentProps } from 'react'
import { TabButtons } from './TabButtons'

type TabBarProps = Parameters<NonNullable<ComponentProps<typeof Tabs>['tabBar']>>[0]

/** The tabs of the navigator. */
export function TabBar({ state, navigation }: TabBarProps) {
  const pages = useNavigationContainerRef()
  const selected = state.routes[state.index]?.name
  const press = (name: string) => {
    if (name !== selected) return navigation.navigate(name)
    // The selected tab again: to its first page, as that was left. A page opened from elsewhere has none beneath it.
    pages.dispatch(StackActions.popTo('index', undefined, { merge: true }))
  }
  return <TabButtons selected={selected} onPress={press} />
}
