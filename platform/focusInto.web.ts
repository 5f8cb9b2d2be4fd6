import type { View } from 'react-native'

/**
 * Moves the focus into a panel that a press has opened. Returns a function that moves it back to the pressed
 * control, unless the focus has left the panel since.
 */
export function focusInto(view: View | null): (() => void) | undefined {
  const place = view as unknown as HTMLElement | null
  const opener = document.activeElement
  if (!place || !(opener instanceof HTMLElement) || place.contains(opener)) return undefined
  place.focus({ preventScroll: true })
  return () => {
    if (place.contains(document.activeElement)) opener.focus({ preventScroll: true })
  }
}
