import { useSegments } from 'expo-router'

/**
 * Whether the page lies above the tabs. From there a link to a tab must close what lies between, with
 * `dismissTo`: otherwise it opens a second set of tabs.
 */
export function useIsAboveTabs(): boolean {
  return useSegments()[0] !== '(tabs)'
}
