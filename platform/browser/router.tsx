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
 * The router is the largest part of the app, and the first page is drawn without it. So whoever asks
 * for it gets what stands here: the router itself for what stands inside it, else what the address says.
 */
export const RouterContext = createContext<Router | undefined>(undefined)

let here: Router | undefined

export function routerIsHere(router: Router) {
  here = router
}

/** Only what is drawn by the router can be pressed. */
export const router = new Proxy({} as Router['router'], {
  get: (_, name) => here?.router[name as keyof Router['router']],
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
  const useInside = useContext(RouterContext)?.useFocusEffect ?? useEffect
  useInside(effect)
}

export function Link(props: ExpoRouter.LinkProps & { 'aria-current'?: 'page' }) {
  const inside = useContext(RouterContext)
  if (inside) return <inside.Link {...props} />
  const { asChild, children, style, 'aria-label': label, 'aria-current': current } = props
  const said = { role: 'link' as const, 'aria-label': label, 'aria-current': current }
  // As in the router, what the child says of itself holds.
  if (asChild && isValidElement<object>(children)) {
    return cloneElement(children, { ...said, ...children.props })
  }
  return (
    <Text {...said} style={style}>
      {children}
    </Text>
  )
}
