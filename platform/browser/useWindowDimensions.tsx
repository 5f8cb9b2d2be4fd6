import { useSyncExternalStore } from 'react'
import { Dimensions } from 'react-native'

/** Replaces the hook of `react-native-web`, which renders each component a second time after mounting it. */
export default function useWindowDimensions() {
  return useSyncExternalStore(followSize, () => Dimensions.get('window'))
}

function followSize(look: () => void) {
  const following = Dimensions.addEventListener('change', look)
  return () => following.remove()
}
