import { type AppPath, pathInApp } from '@quorvex/frame'
import { decoded } from '@quorvex/platform/plainAddress'

const MARKETS = '/(tabs)/markets'

/**
 * Returns the path to open after signing in. `next` comes from a link, so it
 * may only lead to a page of this app.
 */
export function safeNextPath(next: unknown, fallback: AppPath = MARKETS): AppPath {
  return (typeof next === 'string' && pathInApp(decoded(next.trim()))) || fallback
}
