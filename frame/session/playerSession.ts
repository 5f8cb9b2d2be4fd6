import { backNavigation } from '@quorvex/platform/backNavigation'
import { useState } from 'react'
import type { StoreApi } from 'zustand'
import { useApi } from './session'

/**
 * Returns the number of the current player session, which changes when a new one begins. A player session is
 * one player's use of the app on this device. It ends when the player signs out. If only the tokens expire,
 * it continues when the same player signs in again, and ends when another one does. A visitor who signs in
 * continues the session they have begun.
 *
 * Used as a React `key`, the number makes components lose their state when the session ends.
 * `resetWithPlayerSession` does the same for stores.
 */
export function usePlayerSessionId(): number {
  return useApi().playerSessionId
}

/** Returns a number that increases whenever a player is signed out, here or in another browser tab. */
export function useSignOutCount(): number {
  const { authenticated } = useApi()
  const [ended, setEnded] = useState({ authenticated, count: 0 })
  if (authenticated !== ended.authenticated) {
    setEnded({ authenticated, count: authenticated ? ended.count : ended.count + 1 })
  }
  return ended.count
}

/** The player of the current session, even while their tokens have expired. Undefined for a visitor. */
let sessionPlayerId: string | undefined
let isExpired = false
let sessionId = 0
const resets = new Set<() => void>()

export function resetWithPlayerSession<State>(store: StoreApi<State>) {
  resets.add(() => store.setState(store.getInitialState(), true))
}

/** Whether the current player session still belongs to this player, even if their tokens have expired. */
export function isPlayerSessionOf(playerId: string | undefined): boolean {
  return sessionPlayerId === playerId
}

/**
 * Starts a new player session if the last player has signed out or another one signs in. Returns the number
 * of the current one. Called before React re-renders.
 */
export function updatePlayerSession(playerId: string | undefined): number {
  if (isExpired && !playerId) return sessionId
  isExpired = false
  if (sessionPlayerId && sessionPlayerId !== playerId) {
    sessionId += 1
    backNavigation.forgetNavigationStates()
    for (const end of resets) end()
  }
  sessionPlayerId = playerId
  return sessionId
}

/** Keeps the player session open although its tokens have expired, because the player may sign in again. */
export function keepExpiredSession() {
  isExpired = true
}
