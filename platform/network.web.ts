/**
 * Calls the listener when the device goes online or offline. Also calls it at the start if the device is
 * offline, because otherwise the first "online" wouldn't be a change. Returns the function that unsubscribes.
 */
export function onNetworkChange(listener: (online: boolean) => void): () => void {
  const report = () => listener(navigator.onLine)
  if (!navigator.onLine) report()
  window.addEventListener('online', report)
  window.addEventListener('offline', report)
  return () => {
    window.removeEventListener('online', report)
    window.removeEventListener('offline', report)
  }
}

/** Whether the device has no network connection. */
export async function isOffline(): Promise<boolean> {
  return !navigator.onLine
}
