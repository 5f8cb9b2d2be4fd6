import { APIOverrides, type SessionStart } from '@quorvex/api'
import { forgetVisits } from '@quorvex/platform/visitedSites'
import { API_ENV } from '@quorvex/settings'
import { toast } from '@quorvex/ui'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { type ReactNode, useEffect, useRef, useState } from 'react'
import { pointEndpointsAtDevHost } from './devHost'
import { ApiContext, firstStart, type Session, sessionAhead, sessionOf } from './session'
import { keepTurn, takeTurn } from './turns'

export function ApiProvider({ children }: { children: ReactNode }) {
  const queryClient = useQueryClient()
  const [session, setSession] = useState<Session>(
    () => sessionAhead() ?? { ready: false, authenticated: false },
  )
  const [turn, setTurn] = useState(0)
  const firstTurn = useRef(0)
  // Null until the session has been restored. Until then, the cache only holds public data.
  const playerId = useRef(session.ready ? session.playerId : null)
  const wasEmptied = useRef(false)

  const publish = (next: Session) => {
    // Query keys don't contain the player's id, so the last player's data must be
    // gone before anyone else can see it.
    if (playerId.current !== null && playerId.current !== next.playerId) {
      // When a visitor signs in, visible data stays. The rest is removed, because it may include a
      // late response for the last player.
      emptyCache(queryClient, playerId.current ? 'all' : 'inactive')
      wasEmptied.current = playerId.current !== undefined
      if (playerId.current) forgetVisits()
    }
    const now = takeTurn(next.playerId)
    // Start at 0 whenever the app is mounted, even if the same process has counted earlier sessions.
    // Otherwise the pages would be remounted when the session has been restored.
    if (playerId.current === null) firstTurn.current = now
    playerId.current = next.playerId
    setTurn(now - firstTurn.current)
    setSession(next)
  }

  const follow = async (starting: Promise<SessionStart>) => {
    const start = await starting
    pointEndpointsAtDevHost()
    const found = sessionOf(start)
    publish(found)
    return found
  }
  const refresh = () => follow(APIOverrides.start(API_ENV))

  // biome-ignore lint/correctness/useExhaustiveDependencies: the session is restored once
  useEffect(() => {
    follow(firstStart()).catch(error => {
      console.warn('[ApiProvider] bootstrap error', error instanceof Error ? error.message : '')
      setSession(before => ({ ...before, ready: true }))
    })
    const stopTokens = APIOverrides.onBearerToken(accessToken =>
      setSession(before => (before.authenticated ? { ...before, accessToken } : before)),
    )
    const stopEnds = APIOverrides.onSessionEnd(end => {
      if (end === 'ran out') keepTurn()
      publish({ ready: true, authenticated: false })
      toast.info('You’ve been signed out. Sign in again to go on.')
    })
    const stopSignIns = APIOverrides.onSignInElsewhere(() => void refresh().catch(() => undefined))
    return () => {
      stopTokens()
      stopEnds()
      stopSignIns()
    }
  }, [])

  // After the cache was emptied, refetch what is still visible. By now, the queries know the new player.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each player
  useEffect(() => {
    if (wasEmptied.current) void queryClient.invalidateQueries()
    wasEmptied.current = false
  }, [session.playerId])

  return (
    <ApiContext
      value={{
        ...session,
        turn,
        refresh,
        end: () => publish({ ready: true, authenticated: false }),
      }}
    >
      {children}
    </ApiContext>
  )
}

/** `queryClient.clear()` isn't enough: visible components would keep the last player's data. */
function emptyCache(queryClient: QueryClient, type: 'all' | 'inactive') {
  // Reset even the queries that are removed next: with `keepPreviousData`, a
  // component may still show their last data.
  for (const query of queryClient.getQueryCache().findAll({ type })) query.reset()
  queryClient.removeQueries({ type: 'inactive' })
}
