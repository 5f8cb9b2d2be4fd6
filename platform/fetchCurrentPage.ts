import { waitUpTo } from './pause'

/** After this time, the site counts as unreachable. */
const TIMEOUT_MS = 10_000

/**
 * Only for browsers: fetches the current page's HTML as a reload would get it. Returns undefined if that
 * fails: then a reload would leave the player without the app.
 */
export function fetchCurrentPage(): Promise<string | undefined> {
  const request = fetch(location.href, { cache: 'no-store' }).then(response =>
    response.ok ? response.text() : undefined,
  )
  return waitUpTo(TIMEOUT_MS, request).catch(() => undefined)
}
