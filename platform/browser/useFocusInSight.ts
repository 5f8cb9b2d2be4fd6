import { useEffect } from 'react'

/** Whoever goes by keys sees where they are. */
export function useFocusInSight() {
  useEffect(() => {
    document.addEventListener('keydown', follow, true)
    return () => document.removeEventListener('keydown', follow, true)
  }, [])
}

function follow() {
  const before = document.activeElement
  requestAnimationFrame(() => {
    const focused = document.activeElement
    // Of the body nothing can be shown, and the next Tab would begin at its top.
    if (focused && focused !== before && focused !== document.body) bringInSight(focused)
  })
}

/** Each leaves more room below, where the bars float: an open one may take half of the page. */
const HEIGHTS = ['nearest', 'center', 'start'] as const

/**
 * A browser scrolls to what gets the focus, but is content with a part of it, and knows nothing of the bars that
 * float over a page's end.
 */
export function bringInSight(control: Element) {
  for (const block of HEIGHTS) {
    control.scrollIntoView({ block, inline: 'nearest' })
    if (!isCovered(control)) return
  }
}

/** Lower than any bar. */
const STEP_PX = 24

function isCovered(control: Element): boolean {
  const list = listAround(control)
  const { left, width, top, bottom } = control.getBoundingClientRect()
  const heights = [bottom - 1]
  for (let height = top + 1; height < bottom; height += STEP_PX) heights.push(height)
  return heights.some(height => {
    const seen = document.elementFromPoint(left + width / 2, height)
    return list !== undefined && seen !== null && !list.contains(seen)
  })
}

/** What it scrolls with. */
export function listAround({ parentElement: parent }: Element): Element | undefined {
  if (!parent) return undefined
  return /auto|scroll/.test(getComputedStyle(parent).overflowY) ? parent : listAround(parent)
}
