import { RedirectTo } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import type { ReactNode } from 'react'

/** For screens that need a signed-in player. Redirects visitors to the markets. */
export function RequireAuth({ children }: { children: ReactNode }) {
  const { ready, authenticated } = useApi()
  return ready && !authenticated ? <RedirectTo href="/(tabs)/markets" /> : children
}
