// An older browser has none: there another tab finds out at its next call.
const signOuts =
  typeof BroadcastChannel === 'undefined' ? undefined : new BroadcastChannel('sign-outs')

/** The app's other tabs in the same browser. */
export const otherTabs = {
  tellSignOut: () => signOuts?.postMessage('signed out'),
  onSignOut(listener: () => void) {
    if (signOuts) signOuts.onmessage = listener
  },
}
