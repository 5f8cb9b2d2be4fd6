const CONTROLS = 'a, button, input, [role=button], [role=link], [role=tab], [role=radio]'

/** What presses a control from the keyboard. The others still move about. */
const PRESSING_KEYS = ['Enter', ' ']

/** A control by what it says and where it stands: the app's own looks the same. */
type Known = { x: number; y: number; words: string }

/**
 * What is tapped on the first page is tapped again on the app's own, and what has the keyboard's focus
 * keeps it. Gives the way to do that once the app's page stands there.
 */
export function keepTaps(page: Element): () => () => void {
  let tapped: Known | undefined
  const keep = (event: MouseEvent | KeyboardEvent) => {
    const isKey = event instanceof KeyboardEvent
    if (isKey && !PRESSING_KEYS.includes(event.key)) return
    event.preventDefault()
    event.stopPropagation()
    const control = event.target instanceof Element && event.target.closest<HTMLElement>(CONTROLS)
    if (!control || !page.contains(control)) return
    tapped = { ...known(control), ...(!isKey && { x: event.clientX, y: event.clientY }) }
    // The player sees that it was heard.
    control.style.opacity = '0.6'
  }
  window.addEventListener('click', keep, { capture: true })
  window.addEventListener('keydown', keep, { capture: true })

  return () => {
    window.removeEventListener('click', keep, { capture: true })
    window.removeEventListener('keydown', keep, { capture: true })
    const active = document.activeElement
    const focused = page.contains(active) && active instanceof HTMLElement && known(active)
    return () => {
      if (focused) findAgain(focused)?.focus({ preventScroll: true })
      if (tapped) findAgain(tapped)?.click()
    }
  }
}

function known(control: HTMLElement): Known {
  const { left, top, width, height } = control.getBoundingClientRect()
  return { x: left + width / 2, y: top + height / 2, words: wordsOf(control) }
}

/** Should another outcome stand there by now, it isn't the one that was meant. */
function findAgain({ x, y, words }: Known): HTMLElement | undefined {
  const control = document.elementFromPoint(x, y)?.closest<HTMLElement>(CONTROLS)
  return control && wordsOf(control) === words ? control : undefined
}

/** What a control says, but for its figures: those may have moved. */
function wordsOf(control: HTMLElement): string {
  return (control.getAttribute('aria-label') ?? control.textContent ?? '').replace(/\d+/g, '')
}
