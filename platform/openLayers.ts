import { BackHandler } from 'react-native'

type Layer = { leave: () => void; isInFront: () => boolean }

const layers: Layer[] = []

/**
 * What lies above a page, or in its place, without an address: sheets, and the steps of a form. "Back" leads
 * out of the latest.
 */
export const openLayers = {
  /** Called once, before there is a router. */
  begin: (): void => undefined,
  /** `leave` is called by "Back", unless another page has come before it. Returns the way to tell that it was left otherwise. */
  add(leave: () => void, isInFront = () => true): () => void {
    const layer = { leave, isInFront }
    layers.push(layer)
    const subscription = BackHandler.addEventListener('hardwareBackPress', () =>
      openLayers.leaveLatest(),
    )
    return () => {
      layers.splice(layers.indexOf(layer), 1)
      subscription.remove()
    }
  },
  /** This page is over, and leads on: "Back" leads past it. On a phone the router sees to that. */
  endPage: (): void => undefined,
  /** So is the page before this one, which has led here. */
  endPageBefore: (): void => undefined,
  /** "Back" has led to a page that only leads on: past it. Tells whether there is one before it. */
  passBack: (): boolean => false,
  /** To the page before this one, as the browser knows it. Tells whether there was one. */
  stepBack: (): boolean => false,
  /** Another player goes "Back" to the same pages, but finds nothing there that the last one had opened. */
  forgetOpen: (): void => undefined,
  /** Tells whether there was one. */
  leaveLatest(): boolean {
    const latest = layers.filter(({ isInFront }) => isInFront()).at(-1)
    latest?.leave()
    return latest !== undefined
  },
}
