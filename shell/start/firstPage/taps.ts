const CONTROLS = 'a, button, input, [role=button], [role=link], [role=tab], [role=radio]'

/** Where a control was tapped, and what it says. */
type Tap = { x: number; y: number; words: string }

/** What is tapped on the first page waits. Gives the way to tap it on the app's own, once that stands there. */
export function keepTaps(page: Element): () => void {
  let tap: Tap | undefined
  const keep = (event: MouseEvent) => {
    event.preventDefault()
    event.stopPropagation()
    const control = event.target instanceof Element && event.target.closest<HTMLElement>(CONTROLS)
    if (!control || !page.contains(control)) return
    tap = { x: event.clientX, y: event.clientY, words: wordsOf(control) }
    // The player sees that it was heard.
    control.style.opacity = '0.6'
  }
  window.addEventListener('click', keep, { capture: true })

  return () => {
    window.removeEventListener('click', keep, { capture: true })
    if (tap) findAgain(tap)?.click()
  }
}

/** Should another outcome stand there by now, it isn't the one that was meant. */
function findAgain({ x, y, words }: Tap): HTMLElement | undefined {
  const control = document.elementFromPoint(x, y)?.closest<HTMLElement>(CONTROLS)
  return control && wordsOf(control) === words ? control : undefined
}

/** What a control says, but for its figures: those may have moved. */
function wordsOf(control: HTMLElement): string {
  return (control.getAttribute('aria-label') ?? control.textContent ?? '').replace(/\d+/g, '')
}
