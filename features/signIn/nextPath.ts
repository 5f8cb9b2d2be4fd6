import { type AppPath, pathInApp } from '@quorvex/frame'
import { decoded } from '@quorvex/platform/plainAddress'

const MARKETS = '/(tabs)/markets'

/** Where a link may send the player after signing in: only to a page of the app. */
export function safeNextPath(next: unknown, fallback: AppPath = MARKETS): AppPath {
  return (typeof next === 'string' && pathInApp(decoded(next.trim()))) || fallback
}
