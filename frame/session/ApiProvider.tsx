import { APIOverrides } from '@quorvex/api'
import { useOnForeground, useOnReconnect } from '@quorvex/frame/queries'
import { API_ENV } from '@quorvex/settings'
import { toast } from '@quorvex/ui'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { createContext, type ReactNode, useContext, useEffect, useRef, useState } from 'react'
import { pointEndpointsAtDevHost } from './devHost'

type Session = {
  /** The first start has ended, successfully or not. */
  ready: boolean
  authenticated: boolean
  playerId?: string
  /** Follows the token as the service client renews it. */
  accessToken?: string
}

/** Where the session stands: every read of server data waits for it. */
export type ApiState = Session & {
  /** Runs the start again, after a sign-in and a sign-out, and answers what it found. */
  refresh: () => Promise<Session>
  /** Signed out at once, whatever the service says. */
  end: () => void
}

/** How soon a start that couldn't reach the service runs again by itself. */
const START_AGAIN_MS = 15_000

const NOT_STARTED: ApiState = {
  ready: false,
  authenticated: false,
  refresh: async () => NOT_STARTED,
  end: () => undefined,
}

const ApiContext = createContext(NOT_STARTED)

let tellStart: () => void = () => undefined

/**
 * Resolves once the first start has ended. What the first screen shows is asked for then, rather than
 * when that screen has been drawn anew.
 */
export const sessionStart = new Promise<void>(resolve => {
  tellStart = resolve
})

export function useApi(): ApiState {
  return useContext(ApiContext)
}

export function ApiProvider({ children }: { children: ReactNode }) {
  const queryClient = useQueryClient()
  const [session, setSession] = useState<Session>({ ready: false, authenticated: false })
  const playerId = useRef<string>(undefined)
  const nextStart = useRef<ReturnType<typeof setTimeout>>(undefined)
  const wasEmptied = useRef(false)

  const publish = (next: Session) => {
    // The cache's keys hold no player: what the last one saw goes before anyone else can look.
    if (playerId.current !== next.playerId) {
      // At sign-in too, but for what is on the screen: an answer may have come in since sign-out.
      emptyCache(queryClient, playerId.current ? 'all' : 'inactive')
      wasEmptied.current = playerId.current !== undefined
    }
    playerId.current = next.playerId
    setSession(next)
  }

  const refresh = async () => {
    const start = await APIOverrides.start(API_ENV).finally(tellStart)
    clearTimeout(nextStart.current)
    nextStart.current = start.unreachable ? setTimeout(startAgain, START_AGAIN_MS) : undefined
    pointEndpointsAtDevHost()
    const found = {
      ready: true,
      authenticated: start.authenticated,
      playerId: start.player_id,
      accessToken: start.access_token,
    }
    publish(found)
    return found
  }

  const startAgain = () => {
    if (nextStart.current) void refresh().catch(() => undefined)
  }
  useOnForeground(startAgain)
  useOnReconnect(startAgain)

  // biome-ignore lint/correctness/useExhaustiveDependencies: the first start runs once
  useEffect(() => {
    refresh().catch(error => {
      console.warn('[ApiProvider] bootstrap error', error instanceof Error ? error.message : '')
      setSession(before => ({ ...before, ready: true }))
    })
    const stopTokens = APIOverrides.onBearerToken(accessToken =>
      setSession(before => (before.authenticated ? { ...before, accessToken } : before)),
    )
    const stopEnds = APIOverrides.onSessionEnd(() => {
      publish({ ready: true, authenticated: false })
      toast.info('You’ve been signed out. Sign in again to go on.')
    })
    return () => {
      stopTokens()
      stopEnds()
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
