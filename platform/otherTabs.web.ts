const sessionChanges = openChannel()

/** The app's other tabs in the same browser. */
export const otherTabs = {
  tellSessionChange: () => sessionChanges?.postMessage('changed'),
  onSessionChange(listener: () => void) {
    if (sessionChanges) sessionChanges.onmessage = listener
  },
}

/** An older browser has none, and one that keeps no data of sites refuses. There another tab finds out at its next call. */
function openChannel(): BroadcastChannel | undefined {
  try {
    return new BroadcastChannel('session-changes')
  } catch {
    return undefined
  }
}
