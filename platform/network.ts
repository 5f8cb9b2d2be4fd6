import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network'

/** Tells each change between online and offline. Returns the way to stop. */
export function onNetworkChange(listener: (online: boolean) => void): () => void {
  const subscription = addNetworkStateListener(state => listener(state.isConnected !== false))
  return () => subscription.remove()
}

/** Whether nothing can leave the device just now. */
export async function isOffline(): Promise<boolean> {
  const state = await getNetworkStateAsync().catch(() => undefined)
  return state?.isConnected === false
}
