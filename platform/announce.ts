import { AccessibilityInfo } from 'react-native'

/** Has something read aloud that is only to be seen. What is polite waits in a browser until others have spoken. */
export function announce(words: string, _manner?: 'polite' | 'assertive') {
  AccessibilityInfo.announceForAccessibility(words)
}
