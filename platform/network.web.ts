/**
 * Tells each change between online and offline, and first that the app has begun offline: else the
 * line's return would be no change. Returns the way to stop.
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

/** Whether nothing can leave the device just now. */
export async function isOffline(): Promise<boolean> {
  return !navigator.onLine
}
