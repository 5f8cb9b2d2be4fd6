import { BackHandler } from 'react-native'

type Layer = { leave: () => void; isInFront: () => boolean }

const layers: Layer[] = []

/**
 * Makes "Back" close the latest open layer before it leaves the page. Layers have no URL of their own:
 * sheets, and the steps of a form. In browsers, this also manages the history, which on phones is left to the
 * router.
 */
export const backNavigation = {
  /** Called once, before the router has loaded. */
  start: (): void => undefined,
  /**
   * Registers an open layer. "Back" calls `leave`, unless `isInFront` says that another page covers the
   * layer. Returns the function to call when the layer has closed.
   */
  addLayer(leave: () => void, isInFront = () => true): () => void {
    const layer = { leave, isInFront }
    layers.push(layer)
    const subscription = BackHandler.addEventListener('hardwareBackPress', () =>
      backNavigation.closeLatestLayer(),
    )
    return () => {
      layers.splice(layers.indexOf(layer), 1)
      subscription.remove()
    }
  },
  /**
   * Makes "Back" skip the current page from now on, because it has served its purpose, such as a finished
   * form.
   */
  skipCurrentPage: (): void => undefined,
  /** Makes "Back" skip the previous page, which led to this one. */
  skipPreviousPage: (): void => undefined,
  /**
   * Called by a page that only redirects. If "Back" led to it, goes back one page more. Returns whether it
   * did.
   */
  skipRedirect: (): boolean => false,
  /** Goes back to the previous page in the browser's history. Returns false if there is none. */
  goToPreviousPage: (): boolean => false,
  /**
   * Called when a player's session ends. "Back" still leads to the same pages, but not to what that player
   * had open there.
   */
  forgetNavigationStates: (): void => undefined,
  /** Closes the latest open layer. Returns whether there was one. */
  closeLatestLayer(): boolean {
    const latest = layers.filter(({ isInFront }) => isInFront()).at(-1)
    latest?.leave()
    return latest !== undefined
  },
}
