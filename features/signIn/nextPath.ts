import { type AppPath, parseAppPath } from '@quorvex/frame'
import { decodeUrlPart } from '@quorvex/platform/cleanUrl'

const MARKETS = '/(tabs)/markets'

/**
 * Returns the path to open after signing in. `next` comes from a link, so it
 * may only lead to a page of this app.
 */
export function safeNextPath(next: unknown, fallback: AppPath = MARKETS): AppPath {
  return (typeof next === 'string' && parseAppPath(decodeUrlPart(next.trim()))) || fallback
}
