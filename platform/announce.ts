import { AccessibilityInfo } from 'react-native'

/**
 * Makes screen readers read out a text. In browsers, a polite one waits until the screen reader has finished
 * speaking.
 */
export function announce(text: string, _politeness?: 'polite' | 'assertive') {
  AccessibilityInfo.announceForAccessibility(text)
}
