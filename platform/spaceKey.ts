import { Platform } from 'react-native'

/** A browser knows no long press by key: there Space does the same to what Enter opens. */
export function spaceKey(press: () => void) {
  if (Platform.OS !== 'web') return {}
  return {
    onKeyUp: (event: KeyboardEvent) => {
      if (event.key !== ' ') return
      // It would be a press as well.
      event.preventDefault()
      press()
    },
  }
}
