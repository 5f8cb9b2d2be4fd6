import { Platform } from 'react-native'

/**
 * Makes Space call `onPress`, in browsers only. It replaces the long press, which needs a finger or a mouse.
 * Enter still does the same as a short press.
 */
export function spaceKeyProps(onPress: () => void) {
  if (Platform.OS !== 'web') return {}
  return {
    onKeyUp: (event: KeyboardEvent) => {
      if (event.key !== ' ') return
      // Otherwise, the key would also count as a short press.
      event.preventDefault()
      onPress()
    },
  }
}
