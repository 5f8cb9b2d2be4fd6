import { useEffect } from 'react'

/** Scrolls to the focused control whenever a key has moved the focus. */
export function useScrollToFocus() {
  useEffect(() => {
    document.addEventListener('keydown', handleKeyDown, true)
    return () => document.removeEventListener('keydown', handleKeyDown, true)
  }, [])
}

function handleKeyDown() {
  const before = document.activeElement
  requestAnimationFrame(() => {
    const focused = document.activeElement
    // Only scroll to controls. A panel or a heading gets the focus from the app, perhaps while it still slides
    // in, and scrolling to the body would make the next Tab start at the top of the page.
    const isControl = focused instanceof HTMLElement && focused.tabIndex >= 0
    if (isControl && focused !== before) scrollIntoFullView(focused)
  })
}

/**
 * The positions to try, in this order. Each leaves more room at the bottom, where bars float over the page.
 * An open bar may cover half of it.
 */
const POSITIONS = ['nearest', 'center', 'start'] as const

/**
 * Scrolls until the whole control is visible. The browser itself stops as soon as a part of it is, and
 * ignores the bars that float over the bottom of the page.
 */
export function scrollIntoFullView(control: Element) {
  for (const block of POSITIONS) {
    control.scrollIntoView({ block, inline: 'nearest' })
    if (!isCovered(control)) return
  }
}

/** Smaller than the height of any bar, so that no bar fits between two checked points. */
const STEP_PX = 24

function isCovered(control: Element): boolean {
  const list = scrollContainerOf(control)
  const { left, width, top, bottom } = control.getBoundingClientRect()
  const heights = [bottom - 1]
  for (let height = top + 1; height < bottom; height += STEP_PX) heights.push(height)
  return heights.some(height => {
    const topmost = document.elementFromPoint(left + width / 2, height)
    return list !== undefined && topmost !== null && !list.contains(topmost)
  })
}

/** Returns the nearest scrollable element around this one. */
export function scrollContainerOf({ parentElement: parent }: Element): Element | undefined {
  if (!parent) return undefined
  return /auto|scroll/.test(getComputedStyle(parent).overflowY) ? parent : scrollContainerOf(parent)
}
