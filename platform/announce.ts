import { AccessibilityInfo } from 'react-native'

/** Has something read aloud that is only to be seen. */
export function announce(words: string) {
  AccessibilityInfo.announceForAccessibility(words)
}
