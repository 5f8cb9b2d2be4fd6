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
  /** The number of the current player session, see `usePlayerSessionId`. */
  playerSessionId: number
  /** Reads the stored session again after a sign-in or sign-out, and returns it. */
  refresh: () => Promise<Session>
  /** Signs the player out in the app at once, without waiting for the service. */
  endSession: () => void
}

export const NOT_STARTED: ApiState = {
  ready: false,
  authenticated: false,
  playerSessionId: 0,
  refresh: async () => NOT_STARTED,
  endSession: () => undefined,
}

export const ApiContext = createContext(NOT_STARTED)

export function useApi(): ApiState {
  return useContext(ApiContext)
}

export function toSession(start: SessionStart): Session {
  return {
    ready: true,
    authenticated: start.authenticated,
    playerId: start.player_id,
    accessToken: start.access_token,
  }
}

let resolveInstallIdReady: () => void = () => undefined

/**
 * Resolves when requests carry the id of this install, which the service requires. From then on, public data
 * can be fetched, without waiting for the session to be restored.
 */
export const installIdReady = new Promise<void>(resolve => {
  resolveInstallIdReady = resolve
})

let earlyStart: { promise: Promise<SessionStart>; found?: SessionStart } | undefined

/** Starts to restore the session before React renders anything. */
export async function startSessionEarly(): Promise<Session> {
  const current: NonNullable<typeof earlyStart> = { promise: start() }
  earlyStart = current
  const found = await current.promise
  current.found = found
  // Until `ApiProvider` is mounted and listens itself, update the result here: an early request may already
  // refresh the token, or find that the session has ended.
  APIOverrides.onBearerToken(access_token => {
    current.found = { ...found, access_token }
  })
  APIOverrides.onSessionEnd(() => {
    current.found = {
      ...found,
      authenticated: false,
      player_id: undefined,
      access_token: undefined,
    }
  })
  return toSession(found)
}

/** Returns the session that `startSessionEarly` has restored, if that has finished. */
export function earlySession(): Session | undefined {
  return earlyStart?.found && toSession(earlyStart.found)
}

/** Returns the result of `startSessionEarly`, or restores the session now if that was never called. */
export async function restoreFirstSession(): Promise<SessionStart> {
  const current = earlyStart
  earlyStart = undefined
  if (!current) return start()
  const found = await current.promise
  return current.found ?? found
}

function start(): Promise<SessionStart> {
  const promise = APIOverrides.start(API_ENV)
  // `APIOverrides.start` waits for the same id, and then adds it to all requests. Callbacks of a promise run
  // in the order in which they were added, so this one runs after the requests have the id.
  APIOverrides.getDistinctID().then(resolveInstallIdReady, resolveInstallIdReady)
  return promise
}
