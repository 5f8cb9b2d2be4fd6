import type * as ExpoRouter from 'expo-router'
import {
  cloneElement,
  createContext,
  type EffectCallback,
  isValidElement,
  useContext,
  useEffect,
} from 'react'
import { Text } from 'react-native'

type Router = typeof ExpoRouter

/**
 * Replaces `expo-router` in browsers. The router is the largest part of the app, so the first page renders
 * before it has loaded. Until then, the hooks below return what the URL tells them. Components inside the
 * router get the router itself from this context.
 */
export const RouterContext = createContext<Router | undefined>(undefined)

let loadedRouter: Router | undefined

export function setRouter(router: Router) {
  loadedRouter = router
}

/** Only used once the router has loaded: until then, the first page holds back all presses. */
export const router = new Proxy({} as Router['router'], {
  get: (_, name) => loadedRouter?.router[name as keyof Router['router']],
})

const FIRST_PAGE = '/markets'
const FIRST_SEGMENTS = ['(tabs)', 'markets']

export const usePathname = () => useContext(RouterContext)?.usePathname() ?? FIRST_PAGE

export const useSegments = () => useContext(RouterContext)?.useSegments() ?? FIRST_SEGMENTS

export const useIsFocused = () => useContext(RouterContext)?.useIsFocused() ?? true

export const useLocalSearchParams = () =>
  useContext(RouterContext)?.useLocalSearchParams() ?? addressParams()

export const useGlobalSearchParams = () =>
  useContext(RouterContext)?.useGlobalSearchParams() ?? addressParams()

function addressParams() {
  return Object.fromEntries(new URLSearchParams(location.search))
}

export function useFocusEffect(effect: EffectCallback) {
  const useEffectInRouter = useContext(RouterContext)?.useFocusEffect ?? useEffect
  useEffectInRouter(effect)
}

export function Link(props: ExpoRouter.LinkProps & { 'aria-current'?: 'page' }) {
  const fullRouter = useContext(RouterContext)
  if (fullRouter) return <fullRouter.Link {...props} />
  const { asChild, children, style, 'aria-label': label, 'aria-current': current } = props
  const ariaProps = { role: 'link' as const, 'aria-label': label, 'aria-current': current }
  // The child's own props win, as in the router's `Link`.
  if (asChild && isValidElement<object>(children)) {
    return cloneElement(children, { ...ariaProps, ...children.props })
  }
  return (
    <Text {...ariaProps} style={style}>
      {children}
    </Text>
  )
}
