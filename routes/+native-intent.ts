import { cleanUrl } from '@quorvex/platform/cleanUrl'
import { closeOverlaysThen } from '@quorvex/ui'

/**
 * The URL with which the app starts when its icon is pressed. It is replaced here, because the redirect in
 * `routes/index.tsx` takes longer.
 */
const URL_WITHOUT_PATH = /^\w+:\/*$/

type SystemLink = { path: string; initial: boolean }

/** The router calls this with every link by which the system opens the app. Returns the path to open. */
export function redirectSystemPath(link: SystemLink): string | Promise<string> {
  const path = cleanUrl(link.path)
  // When the app starts, no sheets are open that would have to close first.
  if (link.initial) return URL_WITHOUT_PATH.test(path) ? '/markets' : path
  return new Promise(resolve => closeOverlaysThen(() => resolve(path)))
}
