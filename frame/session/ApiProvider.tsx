import { APIOverrides, type SessionStart } from '@quorvex/api'
import { clearSiteCookies } from '@quorvex/platform/siteCookies'
import { API_ENV } from '@quorvex/settings'
import { toast } from '@quorvex/ui'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { type ReactNode, useEffect, useRef, useState } from 'react'
import { pointEndpointsAtDevHost } from './devHost'
import { keepExpiredSession, updatePlayerSession } from './playerSession'
import { ApiContext, earlySession, restoreFirstSession, type Session, toSession } from './session'

export function ApiProvider({ children }: { children: ReactNode }) {
  const queryClient = useQueryClient()
  const [session, setSession] = useState<Session>(
    () => earlySession() ?? { ready: false, authenticated: false },
  )
  const [turn, setPlayerSessionId] = useState(0)
  const firstSessionId = useRef(0)
  // Null until the session has been restored. Until then, the cache only holds public data.
  const playerId = useRef(session.ready ? session.playerId : null)
  const wasCacheEmptied = useRef(false)

  const updateSession = (next: Session) => {
    // Query keys don't contain the player's id, so the last player's data must be
    // gone before anyone else can see it.
    if (playerId.current !== null && playerId.current !== next.playerId) {
      // When a visitor signs in, visible data stays. The rest is removed, because it may include a
      // late response for the last player.
      emptyCache(queryClient, playerId.current ? 'all' : 'inactive')
      wasCacheEmptied.current = playerId.current !== undefined
      if (playerId.current) clearSiteCookies()
    }
    const sessionId = updatePlayerSession(next.playerId)
    // Pages use this number as their React key. It starts at 0 whenever the app is mounted, so that it
    // doesn't change, and remount the pages, when the session has been restored.
    if (playerId.current === null) firstSessionId.current = sessionId
    playerId.current = next.playerId
    setPlayerSessionId(sessionId - firstSessionId.current)
    setSession(next)
  }

  const applyStart = async (startPromise: Promise<SessionStart>) => {
    const start = await startPromise
    pointEndpointsAtDevHost()
    const found = toSession(start)
    updateSession(found)
    return found
  }
  const refresh = () => applyStart(APIOverrides.start(API_ENV))

  // biome-ignore lint/correctness/useExhaustiveDependencies: the session is restored once
  useEffect(() => {
    applyStart(restoreFirstSession()).catch(error => {
      console.warn('[ApiProvider] bootstrap error', error instanceof Error ? error.message : '')
      setSession(before => ({ ...before, ready: true }))
    })
    const stopTokens = APIOverrides.onBearerToken(accessToken =>
      setSession(before => (before.authenticated ? { ...before, accessToken } : before)),
    )
    const stopEnds = APIOverrides.onSessionEnd(end => {
      if (end === 'ran out') keepExpiredSession()
      updateSession({ ready: true, authenticated: false })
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
    if (wasCacheEmptied.current) void queryClient.invalidateQueries()
    wasCacheEmptied.current = false
  }, [session.playerId])

  return (
    <ApiContext
      value={{
        ...session,
        playerSessionId: turn,
        refresh,
        endSession: () => updateSession({ ready: true, authenticated: false }),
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
