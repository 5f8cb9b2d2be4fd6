import { type AppPath, pathInApp } from '@quorvex/frame'

const MARKETS = '/(tabs)/markets'

/** Where a link may send the player after signing in: only to a page of the app. */
export function safeNextPath(next: unknown, fallback: AppPath = MARKETS): AppPath {
  return (typeof next === 'string' && pathInApp(decoded(next.trim()))) || fallback
}

function decoded(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return ''
  }
}
