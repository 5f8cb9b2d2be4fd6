import { APIOverrides, type SessionStart } from '@quorvex/api'
import { API_ENV } from '@quorvex/settings'
import { createContext, useContext } from 'react'

export type Session = {
  /** Whether the attempt to restore the last session has ended, successfully or not. */
  ready: boolean
  authenticated: boolean
  playerId?: string
  /** The current access token. It changes whenever the API client refreshes it. */
  accessToken?: string
}

/** The state of the session. Queries of server data wait until it is `ready`. */
export type ApiState = Session & {
  /** The number of the current player session, see `useTurn`. */
  turn: number
  /** Reads the stored session again after a sign-in or sign-out, and returns it. */
  refresh: () => Promise<Session>
  /** Signs the player out in the app at once, without waiting for the service. */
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
 * Resolves when requests carry the id of this install, which the service requires. From then on, public data
 * can be fetched, without waiting for the session to be restored.
 */
export const identified = new Promise<void>(resolve => {
  tellIdentified = resolve
})

let ahead: { starting: Promise<SessionStart>; found?: SessionStart } | undefined

/** Starts to restore the session before React renders anything. */
export async function startAhead(): Promise<Session> {
  const begun: NonNullable<typeof ahead> = { starting: start() }
  ahead = begun
  const found = await begun.starting
  begun.found = found
  // Until `ApiProvider` is mounted and listens itself, update the result here: an early request may already
  // refresh the token, or find that the session has ended.
  APIOverrides.onBearerToken(access_token => {
    begun.found = { ...found, access_token }
  })
  APIOverrides.onSessionEnd(() => {
    begun.found = { ...found, authenticated: false, player_id: undefined, access_token: undefined }
  })
  return sessionOf(found)
}

/** Returns the session that `startAhead` has restored, if that has finished. */
export function sessionAhead(): Session | undefined {
  return ahead?.found && sessionOf(ahead.found)
}

/** Returns the result of `startAhead`, or restores the session now if that was never called. */
export async function firstStart(): Promise<SessionStart> {
  const begun = ahead
  ahead = undefined
  if (!begun) return start()
  const found = await begun.starting
  return begun.found ?? found
}

function start(): Promise<SessionStart> {
  const starting = APIOverrides.start(API_ENV)
  // `start` waits for the same id and adds it to all requests. It began to wait first, so that is
  // done when `identified` resolves.
  APIOverrides.getDistinctID().then(tellIdentified, tellIdentified)
  return starting
}
