import type { View } from 'react-native'

/** Makes the view ignore presses and keys until the returned function is called. */
export function lockFields(view: View | null): () => void {
  // In browsers, the ref of a `View` holds its DOM element.
  const element = view as unknown as HTMLElement | null
  const focused = document.activeElement
  const focusedField =
    element?.contains(focused) && focused instanceof HTMLElement ? focused : undefined
  element?.toggleAttribute('inert', true)
  return () => {
    element?.toggleAttribute('inert', false)
    // React ignores focus events while it updates the page, so the field wouldn't know that it has the focus.
    queueMicrotask(() => {
      if (!element || !focusedField || document.activeElement !== document.body) return
      // The control may have been replaced since. Then focus the view around the fields, so that Tab leads to
      // the first of them.
      if (!focusedField.isConnected) element.tabIndex = -1
      const target = focusedField.isConnected ? focusedField : element
      target.focus({ preventScroll: true })
    })
  }
}
