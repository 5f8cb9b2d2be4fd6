import { useSyncExternalStore } from 'react'
import { Dimensions } from 'react-native'

/** The library's own draws everything that comes into sight a second time. */
export default function useWindowDimensions() {
  return useSyncExternalStore(followSize, () => Dimensions.get('window'))
}

function followSize(look: () => void) {
  const following = Dimensions.addEventListener('change', look)
  return () => following.remove()
}
