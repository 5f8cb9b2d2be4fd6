/**
 * Calls `take` for each key that is pressed on a physical keyboard, unless the player types into a text
 * field, or `beside` is hidden or behind a dialog. If `take` returns true, the key does nothing else. Returns
 * the function that unsubscribes.
 */
export function hearTypedKeys(beside: unknown, take: (key: string) => boolean): () => void {
  // A control keeps the focus after a click, and would then react to Enter. So Enter is left to the focused
  // control only if the player has moved there with Tab.
  let isAtControl = false

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Tab') isAtControl = true
    if (event.altKey || event.ctrlKey || event.metaKey) return
    if (event.key === 'Enter' && isAtControl) return
    if (isField(event.target) || !isOnTop(beside) || !take(event.key)) return
    event.preventDefault()
    event.stopPropagation()
  }
  const onPointerDown = () => {
    isAtControl = false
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
function isOnTop(beside: unknown): boolean {
  if (!(beside instanceof Element) || beside.getClientRects().length === 0) return false
  const topmost = [...document.querySelectorAll('dialog[open]')].at(-1)
  return !topmost || topmost.contains(beside)
}
