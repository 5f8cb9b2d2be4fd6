const CONTROLS = 'a, button, [role=button], [role=link], [role=tab], [role=radio]'

/** What presses a control from the keyboard. The others still move about. */
const PRESSING_KEYS = ['Enter', ' ']

type Tap = { x: number; y: number; words: string }

/**
 * What is tapped on the first page is tapped again on the app's own, which looks the same. Gives the
 * way to do that.
 */
export function keepTaps(page: Element): () => void {
  let last: Tap | undefined
  const keep = (event: MouseEvent | KeyboardEvent) => {
    const isKey = event instanceof KeyboardEvent
    if (isKey && !PRESSING_KEYS.includes(event.key)) return
    event.preventDefault()
    event.stopPropagation()
    const control = event.target instanceof Element && event.target.closest<HTMLElement>(CONTROLS)
    if (!control || !page.contains(control)) return
    const place = isKey ? middleOf(control) : { x: event.clientX, y: event.clientY }
    last = { ...place, words: wordsOf(control) }
    // The player sees that it was heard.
    control.style.opacity = '0.6'
  }
  window.addEventListener('click', keep, { capture: true })
  window.addEventListener('keydown', keep, { capture: true })

  return () => {
    window.removeEventListener('click', keep, { capture: true })
    window.removeEventListener('keydown', keep, { capture: true })
    const control =
      last && document.elementFromPoint(last.x, last.y)?.closest<HTMLElement>(CONTROLS)
    // Should another outcome stand there by now, it isn't the one that was meant.
    if (control && wordsOf(control) === last?.words) control.click()
  }
}

function middleOf(control: Element) {
  const { left, top, width, height } = control.getBoundingClientRect()
  return { x: left + width / 2, y: top + height / 2 }
}

/** What a control says, but for its figures: those may have moved. */
function wordsOf(control: HTMLElement): string {
  return (control.getAttribute('aria-label') ?? control.textContent ?? '').replace(/\d+/g, '')
}
