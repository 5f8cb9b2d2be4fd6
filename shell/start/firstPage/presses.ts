const CONTROLS = 'a, button, input, [role=button], [role=link], [role=tab], [role=radio]'

/** Other keys move the focus, or scroll. */
const PRESSING_KEYS = ['Enter', ' ']

/**
 * In the app, a control can be a fraction of a pixel away from its position on the first page. Other controls
 * are further away than this.
 */
const TOLERANCE_PX = 4

/**
 * Holds back the latest press on the first page. Returns the function that repeats it on the app's own page,
 * and moves the keyboard's focus there.
 */
export function holdBackPresses(page: Element): (app: Element) => void {
  let pressed: HTMLElement | undefined
  const keep = (event: MouseEvent | KeyboardEvent) => {
    if (event instanceof KeyboardEvent && !PRESSING_KEYS.includes(event.key)) return
    const control = event.target instanceof Element && event.target.closest<HTMLElement>(CONTROLS)
    if (!control || !page.contains(control)) return
    event.preventDefault()
    event.stopPropagation()
    pressed = control
    // Shows the player that the press was noticed.
    control.style.opacity = '0.6'
  }
  window.addEventListener('click', keep, { capture: true })
  window.addEventListener('keydown', keep, { capture: true })

  return app => {
    window.removeEventListener('click', keep, { capture: true })
    window.removeEventListener('keydown', keep, { capture: true })
    const focused = page.querySelector<HTMLElement>(':focus')
    if (focused) findIn(app, focused)?.focus({ preventScroll: true })
    if (pressed) findIn(app, pressed)?.click()
  }
}

/** Finds the same control in the app. Another outcome may have taken its position since. */
function findIn(app: Element, control: HTMLElement): HTMLElement | undefined {
  const { left, top } = control.getBoundingClientRect()
  return [...app.querySelectorAll<HTMLElement>(CONTROLS)].find(other => {
    const position = other.getBoundingClientRect()
    const distance = Math.hypot(position.left - left, position.top - top)
    return distance < TOLERANCE_PX && labelOf(other) === labelOf(control)
  })
}

/** A control's label without numbers, because prices may have moved. */
function labelOf(control: HTMLElement): string {
  return (control.getAttribute('aria-label') ?? control.textContent ?? '').replace(/\d+/g, '')
}
