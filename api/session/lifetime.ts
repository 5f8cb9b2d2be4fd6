/**
 * Rises with every sign-in and sign-out. A token refresh begun under an older count belongs to a
 * session that is gone: it may not sign its player back in.
 */
let sessionCount = 0

/** Why nobody is signed in any more: the service refused to go on, or the player signed out in another browser tab. */
export type SessionEnd = 'ran out' | 'signed out'

const endListeners = new Set<(end: SessionEnd) => void>()
const signInListeners = new Set<() => void>()

/** Somebody signed in or out: what was begun before has nothing to say any more. */
export function beginNextSession() {
  sessionCount += 1
}

/** Gives a way to ask later whether the session of this moment still lasts. */
export function watchSession(): () => boolean {
  const count = sessionCount
  return () => count === sessionCount
}

/** Tells that nobody is signed in any more, though nobody has signed out here. */
export function onSessionEnd(listener: (end: SessionEnd) => void): () => void {
  endListeners.add(listener)
  return () => endListeners.delete(listener)
}

export function tellSessionEnd(end: SessionEnd) {
  for (const listener of endListeners) listener(end)
}

/** Tells that another browser tab signed a player in: the next start finds them. */
export function onSignInElsewhere(listener: () => void): () => void {
  signInListeners.add(listener)
  return () => signInListeners.delete(listener)
}

export function tellSignInElsewhere() {
  for (const listener of signInListeners) listener()
}
