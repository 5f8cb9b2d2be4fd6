/**
 * Rises with every sign-in and sign-out. A token refresh begun under an older count belongs to a
 * session that is gone: it may not sign its player back in.
 */
let sessionCount = 0

const endListeners = new Set<() => void>()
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

/** Tells that the service ended the session: nobody is signed in any more. */
export function onSessionEnd(listener: () => void): () => void {
  endListeners.add(listener)
  return () => endListeners.delete(listener)
}

export function tellSessionEnd() {
  for (const listener of endListeners) listener()
}

/** Tells that another browser tab signed a player in: the next start finds them. */
export function onSignInElsewhere(listener: () => void): () => void {
  signInListeners.add(listener)
  return () => signInListeners.delete(listener)
}

export function tellSignInElsewhere() {
  for (const listener of signInListeners) listener()
}
