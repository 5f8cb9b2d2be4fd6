import { useNavigationContainerRef } from 'expo-router'
import type { NavigationAction } from 'expo-router/react-navigation'
import { useEffect } from 'react'
import { Platform } from 'react-native'

/** What the router should know of a browser's history, so that "Back" shows each page as it was left. */
export function useBrowserHistory() {
  const navigation = useNavigationContainerRef()

  // Of the page that a visit begins on the router remembers only the address, and would build the whole app
  // anew there: telling it once how that page stands lets it remember all of it.
  useEffect(() => {
    if (Platform.OS !== 'web') return
    const remember = () => {
      const state = navigation.getRootState()
      if (state) navigation.resetRoot({ ...state })
    }
    if (navigation.isReady()) return remember()
    return navigation.addListener('ready', remember)
  }, [navigation])

  // A way on that closes pages is no way back: the router would write the new page over one beneath them. What
  // makes its own history longer it takes for a step on.
  useEffect(() => {
    if (Platform.OS !== 'web') return
    return navigation.addListener('__unsafe_action__', ({ data: { action, noop } }) => {
      const root = navigation.getRootState()
      if (noop || action.type !== 'POP_TO' || leadsHere(action, root)) return
      navigation.resetRoot({ ...root, history: [...(root.history ?? root.routes), action.type] })
    })
  }, [navigation])
}

type Pages = { key?: string; index?: number; routes: { name: string; state?: Pages }[] }

/** Whether the page that shows is the one that is asked for. */
function leadsHere(asked: NavigationAction, { key, index = 0, routes }: Pages): boolean {
  const { name, state } = routes[index] ?? {}
  if (state && key !== asked.target) return leadsHere(asked, state)
  return asked.payload !== undefined && 'name' in asked.payload && asked.payload.name === name
}
