import type { Theme } from './themes'

/** Android draws its own focus and scroll bars; the browser's twin of this file tells it how. */
export function BrowserStyles(_props: { theme: Theme }) {
  return null
}
