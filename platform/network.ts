import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network'

/**
 * Tells each change between online and offline, and first that the app has begun offline: else the
 * line's return would be no change. Returns the way to stop.
 */
export function onNetworkChange(listener: (online: boolean) => void): () => void {
  let hasHeard = false
  const subscription = addNetworkStateListener(state => {
    hasHeard = true
    listener(state.isConnected !== false)
  })
  void isOffline().then(offline => {
    if (offline && !hasHeard) listener(false)
  })
  return () => {
    hasHeard = true
    subscription.remove()
  }
}

/** Whether nothing can leave the device just now. */
export async function isOffline(): Promise<boolean> {
  const state = await getNetworkStateAsync().catch(() => undefined)
  return state?.isConnected === false
}
