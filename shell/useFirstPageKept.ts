import { useNavigationContainerRef } from 'expo-router'
import { useEffect } from 'react'
import { Platform } from 'react-native'

/**
 * A browser's "Back" shows a page as it was left. Of the page that a visit begins on the router
 * remembers only the address, and would build the whole app anew there: telling it once how that page
 * stands lets it remember all of it.
 */
export function useFirstPageKept() {
  const navigation = useNavigationContainerRef()
  useEffect(() => {
    if (Platform.OS !== 'web') return
    const remember = () => {
      const state = navigation.getRootState()
      if (state) navigation.resetRoot({ ...state })
    }
    if (navigation.isReady()) return remember()
    return navigation.addListener('ready', remember)
  }, [navigation])
}
