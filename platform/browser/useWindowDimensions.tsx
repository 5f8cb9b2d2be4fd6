import { useSyncExternalStore } from 'react'
import { Dimensions } from 'react-native'

/** Replaces the hook of `react-native-web`, which renders each component a second time after mounting it. */
export default function useWindowDimensions() {
  return useSyncExternalStore(subscribeToSize, () => Dimensions.get('window'))
}

function subscribeToSize(listener: () => void) {
  const subscription = Dimensions.addEventListener('change', listener)
  return () => subscription.remove()
}
