/**
 * Increases with every sign-in and sign-out. A token refresh that started under an older count belongs to an
 * ended session, and must not sign its player in again.
 */
let sessionCount = 0

/**
 * Why a session ended without a sign-out in this tab: the service refused to renew it, or the player signed
 * out in another browser tab.
 */
export type SessionEnd = 'ran out' | 'signed out'

const endListeners = new Set<(end: SessionEnd) => void>()
const signInListeners = new Set<() => void>()

/** Ends the sessions that `createSessionCheck` is watching. Called at every sign-in and sign-out. */
export function markSessionChange() {
  sessionCount += 1
}

/** Returns a check that stays true until somebody signs in or out. For use after an `await`. */
export function createSessionCheck(): () => boolean {
  const count = sessionCount
  return () => count === sessionCount
}

/**
 * Notifies the listener when the session ends without a sign-out in this tab. Returns the unsubscribe
 * function.
 */
export function onSessionEnd(listener: (end: SessionEnd) => void): () => void {
  endListeners.add(listener)
  return () => endListeners.delete(listener)
}

export function notifySessionEnd(end: SessionEnd) {
  for (const listener of endListeners) listener(end)
}

/**
 * Notifies the listener when another browser tab has signed a player in. `APIOverrides.start` then restores
 * that session in this tab. Returns the unsubscribe function.
 */
export function onSignInElsewhere(listener: () => void): () => void {
  signInListeners.add(listener)
  return () => signInListeners.delete(listener)
}

export function notifySignInElsewhere() {
  for (const listener of signInListeners) listener()
}
