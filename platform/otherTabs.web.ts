// An older browser has none: there another tab finds out at its next call.
const sessionChanges =
  typeof BroadcastChannel === 'undefined' ? undefined : new BroadcastChannel('session-changes')

/** The app's other tabs in the same browser. */
export const otherTabs = {
  tellSessionChange: () => sessionChanges?.postMessage('changed'),
  onSessionChange(listener: () => void) {
    if (sessionChanges) sessionChanges.onmessage = listener
  },
}
