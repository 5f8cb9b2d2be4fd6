import type { Theme } from './themes'

/** Renders nothing, because Android needs no stylesheet for focus rings and scroll bars. */
export function BrowserStyles(_props: { theme: Theme }) {
  return null
}
