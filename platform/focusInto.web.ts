import type { View } from 'react-native'

/**
 * Takes the keyboard along to what a press has opened beside the page. Gives the way back: to what was
 * pressed, unless the player has gone on elsewhere.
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
