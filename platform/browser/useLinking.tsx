import { backNavigation } from '@quorvex/platform/backNavigation.web'
import type {
  NavigationContainerRef,
  NavigationState,
  ParamListBase,
  PartialState,
} from 'expo-router/react-navigation'
import { type RefObject, useEffect } from 'react'

type RouterState = NavigationState | PartialState<NavigationState>

type Linking = {
  config?: object
  getPathFromState: (state: NavigationState) => string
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
        const current = router.getRootState()
        const navigationState = withPendingPages(current, router.getState())
        const url = getPathFromState(navigationState)
        // The root layout may render before it contains a page. It gets no key then, because its URL would
        // look like an unknown one.
        const [app] = current.routes
        return { navigationState, url, key: app?.state && router.getCurrentRoute()?.key }
      },
      show(navigationState) {
        // A state that was built from a URL has new keys. Keep the root layout's key, so that it isn't
        // mounted again.
        const { key, routes } = router.getRootState()
        if (navigationState)
          return router.resetRoot({ ...(navigationState as NavigationState), key })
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
function withPendingPages(
  current: RouterState,
  requested: RouterState | undefined,
): NavigationState {
  const routes = current.routes.map(route => {
    // Routes that were built from a URL have no key yet.
    const requestedRoute = requested?.routes.find(({ key, name }) =>
      key ? key === route.key : name === route.name,
    )
    const requestedState = requestedRoute?.state
    const nestedState = route.state ?? requestedState ?? routeInParams(route.params)
    return nestedState ? { ...route, state: withPendingPages(nestedState, requestedState) } : route
  })
  return { ...current, routes } as NavigationState
}

function routeInParams(params: object = {}): RouterState | undefined {
  const { screen, params: nestedParams } = params as { screen?: unknown; params?: unknown }
  // The URL may also have a query parameter with the name `screen`.
  if (typeof screen !== 'string' || typeof nestedParams !== 'object') return undefined
  return { routes: [{ name: screen, params: nestedParams ?? undefined }] }
}

/** The replaced hook returns this too. The router already passes the initial state to the container itself. */
const getInitialState = async () => undefined
