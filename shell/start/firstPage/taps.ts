const CONTROLS = 'a, button, [role=button], [role=link], [role=tab], [role=radio]'

type Tap = { x: number; y: number; words: string }

/**
 * What is tapped on the first page is tapped again on the app's own, which looks the same. Gives the
 * way to do that.
 */
export function keepTaps(page: Element): () => void {
  let last: Tap | undefined
  const keep = (event: MouseEvent) => {
    event.preventDefault()
    event.stopPropagation()
    const control = event.target instanceof Element && event.target.closest<HTMLElement>(CONTROLS)
    if (!control || !page.contains(control)) return
    last = { x: event.clientX, y: event.clientY, words: wordsOf(control) }
    // The player sees that it was heard.
    control.style.opacity = '0.6'
  }
  window.addEventListener('click', keep, { capture: true })

  return () => {
    window.removeEventListener('click', keep, { capture: true })
    const control =
      last && document.elementFromPoint(last.x, last.y)?.closest<HTMLElement>(CONTROLS)
    // Should another outcome stand there by now, it isn't the one that was meant.
    if (control && wordsOf(control) === last?.words) control.click()
  }
}

/** What a control says, but for its figures: those may have moved. */
function wordsOf(control: HTMLElement): string {
  return (control.getAttribute('aria-label') ?? control.textContent ?? '').replace(/\d+/g, '')
}
