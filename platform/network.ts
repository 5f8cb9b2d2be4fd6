import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network'

/**
 * Calls the listener when the device goes online or offline. Also calls it at the start if the device is
 * offline, because otherwise the first "online" wouldn't be a change. Returns the function that unsubscribes.
 */
export function onNetworkChange(listener: (online: boolean) => void): () => void {
  let hasReceivedChange = false
  const subscription = addNetworkStateListener(state => {
    hasReceivedChange = true
    listener(state.isConnected !== false)
  })
  void isOffline().then(offline => {
    if (offline && !hasReceivedChange) listener(false)
  })
  return () => {
    hasReceivedChange = true
    subscription.remove()
  }
}

/** Whether the device has no network connection. */
export async function isOffline(): Promise<boolean> {
  const state = await getNetworkStateAsync().catch(() => undefined)
  return state?.isConnected === false
}
