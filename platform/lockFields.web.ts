import type { View } from 'react-native'

/** Neither a finger nor a key reaches what lies in the view, until the returned release is called. */
export function lockFields(view: View | null): () => void {
  // In a browser a view is the element itself.
  const element = view as unknown as HTMLElement | null
  const focused = document.activeElement
  const had = element?.contains(focused) && focused instanceof HTMLElement ? focused : undefined
  element?.toggleAttribute('inert', true)
  return () => {
    element?.toggleAttribute('inert', false)
    // While it draws, React hears of no focus: the field would not know that it has the cursor.
    queueMicrotask(() => {
      if (!element || !had || document.activeElement !== document.body) return
      // A control may have been made anew meanwhile: from the fields' place Tab leads on among them.
      if (!had.isConnected) element.tabIndex = -1
      const place = had.isConnected ? had : element
      place.focus({ preventScroll: true })
    })
  }
}
