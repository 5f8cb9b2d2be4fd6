import { useNavigationContainerRef } from 'expo-router'
import type { Tabs } from 'expo-router/js-tabs'
import { StackActions } from 'expo-router/react-navigation'
import type { ComponentProps } from 'react'
import { TabButtons } from './TabButtons'

type TabBarProps = Parameters<NonNullable<ComponentProps<typeof Tabs>['tabBar']>>[0]

export function TabBar({ state, navigation }: TabBarProps) {
  const pages = useNavigationContainerRef()
  const selected = state.routes[state.index]?.name
  const press = (name: string) => {
    if (name !== selected) return navigation.navigate(name)
    // Pressing the selected tab returns to its first page, in the state in which the player left it. `popTo`
    // also works if that page isn't open yet, because a link has opened another page of the tab.
    pages.dispatch(StackActions.popTo('index', undefined, { merge: true }))
  }
  return <TabButtons selected={selected} onPress={press} />
}
