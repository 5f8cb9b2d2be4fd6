import { cleanUrl } from '@quorvex/platform/cleanUrl'

export type AppPath = `/${string}`

/**
 * Returns the page of the app that an untrusted URL leads to, such as the URL of a notification or the page
 * to open after signing in. Returns undefined for URLs that could lead to another site. Those include "//"
 * and "/\" at the start, even with a tab or line break in between, which browsers remove, and "/[…]", because
 * the router may replace the brackets with nothing.
 */
export function parseAppPath(url: unknown): AppPath | undefined {
  if (typeof url !== 'string') return undefined
  const path = cleanUrl(url)
  return isAppPath(path) ? path : undefined
}

function isAppPath(url: string): url is AppPath {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: these are what it refuses
  return /^\/(?![/\\[])[^\u0000-\u001f\u007f]*$/.test(url)
}
