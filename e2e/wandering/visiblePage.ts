import type { Page } from '@playwright/test'

/** A control that can be pressed or typed into, and whose centre isn't covered. */
export type Control = {
  role: string
  name: string
  /** The element's CSS classes: they are the same for controls that look alike. */
  classes: string
  x: number
  y: number
  width: number
  isField: boolean
  /** Whether the control is already selected or filled in. */
  isDone: boolean
}

export type VisiblePage = {
  controls: Control[]
  text: string
  /** Elements that are at least partly outside the window, although nothing there can be scrolled sideways. */
  outsideWindow: string[]
  /** The focused control, if it is on a page that lies behind another one. */
  covered: string[]
}

/** Returns what a player sees on the page now. */
export async function readPage(page: Page): Promise<VisiblePage> {
  const [layout, text] = await Promise.all([page.evaluate(inspectPage), page.innerText('body')])
  return { ...layout, text }
}

type NameOf = (element: Element) => string

/**
 * Runs in the page, before its own scripts. Adds `nameOfControl` to the window, which returns the label of a
 * control.
 */
export function nameControls() {
  const textIn = (element: Element) => {
    const words = []
    const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT)
    while (texts.nextNode()) words.push(texts.currentNode.nodeValue)
    return words.join(' ')
  }
  const nameOf = (element: Element) => {
    const labels = element instanceof HTMLInputElement ? [...(element.labels ?? [])] : []
    const labelIds = (element.getAttribute('aria-labelledby') ?? '').split(' ').filter(Boolean)
    const texts = [
      element.getAttribute('aria-label'),
      ...labelIds.map(id => document.getElementById(id)?.textContent),
      ...labels.map(label => label.textContent),
      textIn(element),
      element.getAttribute('placeholder'),
      element.getAttribute('data-testid'),
    ]
    return (texts.find(text => text?.trim()) ?? '').replace(/\s+/g, ' ').trim().slice(0, 80)
  }
  Reflect.set(window, 'nameOfControl', nameOf)
}

function inspectPage(): Omit<VisiblePage, 'text'> {
  const PRESSABLE =
    'button,a[href],input,textarea,select,[role=button],[role=link],[role=tab],[role=radio],[role=switch],[role=checkbox],[role=option],[role=menuitem]'
  const { innerWidth: width, innerHeight: height } = window

  const nameOf: NameOf = Reflect.get(window, 'nameOfControl')

  const controls: Control[] = []
  for (const element of document.querySelectorAll(PRESSABLE)) {
    const box = element.getBoundingClientRect()
    const x = box.left + box.width / 2
    const y = box.top + box.height / 2
    if (box.width < 4 || box.height < 4 || x < 0 || y < 0 || x >= width || y >= height) continue
    const top = document.elementFromPoint(x, y)
    if (!top || !element.contains(top)) continue
    if (element.closest('[aria-disabled=true],[disabled]')) continue
    const isField = element.matches('input:not([type=checkbox],[type=radio]),textarea')
    controls.push({
      role: element.getAttribute('role') ?? element.tagName.toLowerCase(),
      name: nameOf(element),
      classes: element.className.toString(),
      x,
      y,
      width: box.width,
      isField,
      isDone: isField
        ? Reflect.get(element, 'value') !== ''
        : element.matches('[aria-pressed=true],[aria-checked=true],[aria-selected=true],:checked'),
    })
  }

  // Content that can be scrolled sideways, pictures and hidden texts may be wider than the window.
  const mayBeWide = (element: Element): boolean => {
    for (let each: Element | null = element; each; each = each.parentElement) {
      const { overflowX, position } = getComputedStyle(each)
      if (overflowX === 'auto' || overflowX === 'scroll') return true
      if (each.tagName === 'svg' || each.getAttribute('aria-hidden') === 'true') return true
      if (position === 'fixed' && each.getBoundingClientRect().width < 2) return true
    }
    return false
  }
  const outsideWindow: string[] = []
  const isVisible = (element: Element) =>
    element.checkVisibility({ opacityProperty: true, visibilityProperty: true })
  for (const element of document.querySelectorAll(`${PRESSABLE},[dir=auto]`)) {
    const box = element.getBoundingClientRect()
    if (box.width < 1 || box.bottom < 0 || box.top > height) continue
    if (box.right <= width + 2 && box.left >= -2) continue
    if (!isVisible(element) || mayBeWide(element)) continue
    outsideWindow.push(
      `“${nameOf(element)}” from ${Math.round(box.left)} to ${Math.round(box.right)}`,
    )
  }
  const wide = document.scrollingElement?.scrollWidth ?? 0
  if (wide > width + 1) outsideWindow.push(`the page, ${wide} wide in a window of ${width}`)

  // The page of a control is the closest element around it that fills more than half of the window. If it
  // shows at none of these points, it lies behind another page.
  const fillsWindow = (element: Element) => {
    const { left, right, top, bottom } = element.getBoundingClientRect()
    const visibleWidth = Math.min(right, width) - Math.max(left, 0)
    const visibleHeight = Math.min(bottom, height) - Math.max(top, 0)
    return (
      visibleWidth > 0 && visibleHeight > 0 && visibleWidth * visibleHeight > (width * height) / 2
    )
  }
  const pageOf = (element: Element | null): Element | null =>
    element && !fillsWindow(element) ? pageOf(element.parentElement) : element
  const fractions = [0.1, 0.3, 0.5, 0.7, 0.9]
  const isPartlyVisible = (element: Element | null) =>
    fractions.some(x =>
      fractions.some(y => element?.contains(document.elementFromPoint(x * width, y * height))),
    )
  const focused = document.activeElement
  const isCovered = focused && focused !== document.body && !isPartlyVisible(pageOf(focused))
  const covered = isCovered ? [`“${nameOf(focused)}”`] : []

  return { controls, outsideWindow, covered }
}
