import { APIOverrides, type SessionStart } from '@quorvex/api'
import { API_ENV } from '@quorvex/settings'
import { createContext, useContext } from 'react'

export type Session = {
  /** The first start has ended, successfully or not. */
  ready: boolean
  authenticated: boolean
  playerId?: string
  /** Follows the token as the service client renews it. */
  accessToken?: string
}

/** Where the session stands: every read of server data waits for it. */
export type ApiState = Session & {
  /** Rises whenever what the last player left here has ended. */
  turn: number
  /** Runs the start again, after a sign-in and a sign-out, and answers what it found. */
  refresh: () => Promise<Session>
  /** Signed out at once, whatever the service says. */
  end: () => void
}

export const NOT_STARTED: ApiState = {
  ready: false,
  authenticated: false,
  turn: 0,
  refresh: async () => NOT_STARTED,
  end: () => undefined,
}

export const ApiContext = createContext(NOT_STARTED)

export function useApi(): ApiState {
  return useContext(ApiContext)
}

export function sessionOf(start: SessionStart): Session {
  return {
    ready: true,
    authenticated: start.authenticated,
    playerId: start.player_id,
    accessToken: start.access_token,
  }
}

let tellIdentified: () => void = () => undefined

/**
 * Resolves once each call says which installation asks. What everybody may see is asked for then,
 * rather than when it is known who is signed in.
 */
export const identified = new Promise<void>(resolve => {
  tellIdentified = resolve
})

let ahead: { starting: Promise<SessionStart>; found?: SessionStart } | undefined

/** Begins the first start before there is anything to draw. */
export async function startAhead(): Promise<Session> {
  const begun: NonNullable<typeof ahead> = { starting: start() }
  ahead = begun
  const found = await begun.starting
  begun.found = found
  // Until the app listens by itself: a read may already renew the session, or find that it has ended.
  APIOverrides.onBearerToken(access_token => {
    begun.found = { ...found, access_token }
  })
  APIOverrides.onSessionEnd(() => {
    begun.found = { ...found, authenticated: false, player_id: undefined, access_token: undefined }
  })
  return sessionOf(found)
}

/** Who was found by a start that began ahead, if it has ended. */
export function sessionAhead(): Session | undefined {
  return ahead?.found && sessionOf(ahead.found)
}

/** The first start: the one begun ahead, or a new one. */
export async function firstStart(): Promise<SessionStart> {
  const begun = ahead
  ahead = undefined
  if (!begun) return start()
  const found = await begun.starting
  return begun.found ?? found
}

function start(): Promise<SessionStart> {
  const starting = APIOverrides.start(API_ENV)
  // The start itself waits for it first, and then names it to the service.
  APIOverrides.getDistinctID().then(tellIdentified, tellIdentified)
  return starting
}
