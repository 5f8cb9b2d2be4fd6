import { plainAddress } from '@quorvex/platform/plainAddress'

export type AppPath = `/${string}`

/**
 * What an address from outside names inside the app: that of a notification, a tapped push, or where a
 * link leads after signing in. Undefined for any other: "//" and "/\" begin another site's, a browser
 * drops a tab or a line break between them, and the router may fill a "[…]" with nothing.
 */
export function pathInApp(address: unknown): AppPath | undefined {
  if (typeof address !== 'string') return undefined
  const path = plainAddress(address)
  return isAppPath(path) ? path : undefined
}

function isAppPath(address: string): address is AppPath {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: these are what it refuses
  return /^\/(?![/\\[])[^\u0000-\u001f\u007f]*$/.test(address)
}
