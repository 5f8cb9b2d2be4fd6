/**
 * Hears what is typed while `beside` is on top, unless a field of its own takes it. `take` says
 * whether it wanted the key.
 */
export function hearTypedKeys(beside: unknown, take: (key: string) => boolean): () => void {
  // A click leaves its control focused, which would then answer Enter. Only one that the player went
  // to by Tab may.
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

/** On the page in sight, and in the window opened last, which is the topmost. */
function isOnTop(beside: unknown): boolean {
  if (!(beside instanceof Element) || beside.getClientRects().length === 0) return false
  const topmost = [...document.querySelectorAll('dialog[open]')].at(-1)
  return !topmost || topmost.contains(beside)
}
