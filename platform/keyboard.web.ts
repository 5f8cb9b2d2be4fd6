/**
 * Calls `handleKey` for each key that is pressed on a physical keyboard, unless the player types into a text
 * field, or `element` is hidden or behind a dialog. If `handleKey` returns true, the key does nothing else.
 * Returns the function that unsubscribes.
 */
export function listenToKeyboard(
  element: unknown,
  handleKey: (key: string) => boolean,
): () => void {
  // A control keeps the focus after a click, and would then react to Enter. So Enter is left to the focused
  // control only if the player has moved there with Tab.
  let isTabFocused = false

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Tab') isTabFocused = true
    if (event.altKey || event.ctrlKey || event.metaKey) return
    if (event.key === 'Enter' && isTabFocused) return
    if (isField(event.target) || !isOnTop(element) || !handleKey(event.key)) return
    event.preventDefault()
    event.stopPropagation()
  }
  const onPointerDown = () => {
    isTabFocused = false
  }
  document.addEventListener('keydown', onKeyDown, true)
  document.addEventListener('pointerdown', onPointerDown, true)
  return () => {
    document.removeEventListener('keydown', onKeyDown, true)
    document.removeEventListener('pointerdown', onPointerDown, true)
  }
}

function isField(target: EventTarget | null): boolean {
  return target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement
}

/** Whether the element is visible, and in the topmost dialog if one is open. */
function isOnTop(element: unknown): boolean {
  if (!(element instanceof Element) || element.getClientRects().length === 0) return false
  const topmost = [...document.querySelectorAll('dialog[open]')].at(-1)
  return !topmost || topmost.contains(element)
}
