/** Tells each change between online and offline. Returns the way to stop. */
export function onNetworkChange(listener: (online: boolean) => void): () => void {
  const report = () => listener(navigator.onLine)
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
