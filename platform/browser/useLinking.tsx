import { backNavigation } from '@quorvex/platform/backNavigation.web'
import type {
  NavigationContainerRef,
  NavigationState,
  ParamListBase,
  PartialState,
} from 'expo-router/react-navigation'
import { type RefObject, useEffect } from 'react'

type Open = NavigationState | PartialState<NavigationState>

type Linking = {
  config?: object
  getPathFromState: (open: NavigationState) => string
  getStateFromPath: (path: string, config?: object) => PartialState<NavigationState> | undefined
}

/**
 * Replaces the router's own hook, which guesses from the navigation state whether the player has gone forward
 * or back. Here, only `backNavigation` writes to the browser's history.
 */
export function useLinking(
  container: RefObject<NavigationContainerRef<ParamListBase> | null>,
  { config, getPathFromState, getStateFromPath }: Linking,
) {
  useEffect(() => {
    const router = container.current
    if (!router) return
    backNavigation.connectRouter({
      read() {
        const shown = router.getRootState()
        const open = withPendingPages(shown, router.getState())
        const address = getPathFromState(open)
        // The root layout may render before it contains a page. It gets no key then, because its URL would
        // look like an unknown one.
        const [app] = shown.routes
        return { open, address, key: app?.state && router.getCurrentRoute()?.key }
      },
      show(open) {
        // A state that was built from a URL has new keys. Keep the root layout's key, so that it isn't
        // mounted again.
        const { key, routes } = router.getRootState()
        if (open) return router.resetRoot({ ...(open as NavigationState), key })
        const { pathname, search } = window.location
        const found = getStateFromPath(pathname + search, config)
        const [app] = found?.routes ?? []
        if (app) router.resetRoot({ routes: [{ ...app, key: routes[0]?.key }] })
      },
    })
    const unsubscribers = [
      router.addListener('__unsafe_action__', ({ data: { action, noop } }) => {
        if (action.type === 'REPLACE' && !noop) backNavigation.skipCurrentPage()
      }),
      router.addListener('state', backNavigation.updateHistory),
    ]
    return () => {
      for (const stop of unsubscribers) stop()
    }
  }, [container, config, getPathFromState, getStateFromPath])
  return { getInitialState }
}

/**
 * Adds the pages inside layouts whose code is still loading. The router's current state doesn't contain them
 * yet. They are in the requested state, or in the layout's parameters.
 */
function withPendingPages(shown: Open, asked: Open | undefined): NavigationState {
  const routes = shown.routes.map(route => {
    // Routes that were built from a URL have no key yet.
    const same = asked?.routes.find(({ key, name }) =>
      key ? key === route.key : name === route.name,
    )
    const waiting = same?.state
    const inside = route.state ?? waiting ?? routeInParams(route.params)
    return inside ? { ...route, state: withPendingPages(inside, waiting) } : route
  })
  return { ...shown, routes } as NavigationState
}

function routeInParams(params: object = {}): Open | undefined {
  const { screen, params: nestedParams } = params as { screen?: unknown; params?: unknown }
  // The URL may also have a query parameter with the name `screen`.
  if (typeof screen !== 'string' || typeof nestedParams !== 'object') return undefined
  return { routes: [{ name: screen, params: nestedParams ?? undefined }] }
}

/** The replaced hook returns this too. The router already passes the initial state to the container itself. */
const getInitialState = async () => undefined
