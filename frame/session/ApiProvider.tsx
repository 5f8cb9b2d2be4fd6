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
  // Null until the first start: what the cache holds by then is for everybody.
  const playerId = useRef(session.ready ? session.playerId : null)
  const wasEmptied = useRef(false)

  const publish = (next: Session) => {
    // The cache's keys hold no player: what the last one saw goes before anyone else can look.
    if (playerId.current !== null && playerId.current !== next.playerId) {
      // At sign-in too, but for what is on the screen: an answer may have come in since sign-out.
      emptyCache(queryClient, playerId.current ? 'all' : 'inactive')
      wasEmptied.current = playerId.current !== undefined
      if (playerId.current) forgetVisits()
    }
    const now = takeTurn(next.playerId)
    // An app that opens begins with nobody's, however many came before it in the same program.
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

  // biome-ignore lint/correctness/useExhaustiveDependencies: the first start runs once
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

  // Readers that stay on the screen fetch anew what was emptied, once they know who is here.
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

/** `clear` alone would leave the old answers with readers that are on the screen. */
function emptyCache(queryClient: QueryClient, type: 'all' | 'inactive') {
  // Also those about to go: a reader may show its last answer until the next one comes.
  for (const query of queryClient.getQueryCache().findAll({ type })) query.reset()
  queryClient.removeQueries({ type: 'inactive' })
}
