import { openLayers } from '@quorvex/platform/openLayers.web'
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
 * Stands in for the router's own, which guesses from what was and is open whether somebody went on or back. Here
 * `openLayers` alone writes into the browser's history.
 */
export function useLinking(
  container: RefObject<NavigationContainerRef<ParamListBase> | null>,
  { config, getPathFromState, getStateFromPath }: Linking,
) {
  useEffect(() => {
    const router = container.current
    if (!router) return
    openLayers.follow({
      read() {
        const shown = router.getRootState()
        const open = withWaiting(shown, router.getState())
        const address = getPathFromState(open)
        // The app around all pages may come before them: it is none, and an unknown address isn't told from it.
        const [app] = shown.routes
        return { open, address, key: app?.state && router.getCurrentRoute()?.key }
      },
      show(open) {
        // What was built from an address has brought other keys. The app around all pages stays as it is.
        const { key, routes } = router.getRootState()
        if (open) return router.resetRoot({ ...(open as NavigationState), key })
        const { pathname, search } = window.location
        const found = getStateFromPath(pathname + search, config)
        const [app] = found?.routes ?? []
        if (app) router.resetRoot({ routes: [{ ...app, key: routes[0]?.key }] })
      },
    })
    const listening = [
      router.addListener('__unsafe_action__', ({ data: { action, noop } }) => {
        if (action.type === 'REPLACE' && !noop) openLayers.endPage()
      }),
      router.addListener('state', openLayers.tell),
    ]
    return () => {
      for (const stop of listening) stop()
    }
  }, [container, config, getPathFromState, getStateFromPath])
  return { getInitialState }
}

/**
 * With the page inside a layout whose code is still on its way. The router doesn't show that yet: it stands in what was
 * asked for, or among the layout's own parameters.
 */
function withWaiting(shown: Open, asked: Open | undefined): NavigationState {
  const routes = shown.routes.map(route => {
    // What an address names has no key yet.
    const same = asked?.routes.find(({ key, name }) =>
      key ? key === route.key : name === route.name,
    )
    const waiting = same?.state
    const inside = route.state ?? waiting ?? namedIn(route.params)
    return inside ? { ...route, state: withWaiting(inside, waiting) } : route
  })
  return { ...shown, routes } as NavigationState
}

function namedIn(params: object = {}): Open | undefined {
  const { screen, params: its } = params as { screen?: unknown; params?: unknown }
  // An address may have a parameter of that name, too.
  if (typeof screen !== 'string' || typeof its !== 'object') return undefined
  return { routes: [{ name: screen, params: its ?? undefined }] }
}

/** Who asks has read the address by itself. */
const getInitialState = async () => undefined
