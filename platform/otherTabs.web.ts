const sessionChanges = openChannel()

/** Messages to and from the app's other tabs in the same browser. */
export const otherTabs = {
  postSessionChange: () => sessionChanges?.postMessage('changed'),
  onSessionChange(listener: () => void) {
    if (sessionChanges) sessionChanges.onmessage = listener
  },
}

/**
 * Returns undefined where `BroadcastChannel` is missing or blocked. There, other tabs only notice a change of
 * session with their next request.
 */
function openChannel(): BroadcastChannel | undefined {
  try {
    return new BroadcastChannel('session-changes')
  } catch {
    return undefined
  }
}
