import { useEffect } from 'react'

/** Whoever goes by keys sees where they are, and stays there until they go on. */
export function useFocusInSight() {
  useEffect(() => {
    document.addEventListener('keydown', follow, true)
    document.addEventListener('focusout', keep)
    return () => {
      document.removeEventListener('keydown', follow, true)
      document.removeEventListener('focusout', keep)
    }
  }, [])
}

/**
 * A browser scrolls to what gets the focus, but is content with a part of it, and knows nothing of the bars that
 * float over a page's end.
 */
function follow() {
  const before = document.activeElement
  requestAnimationFrame(() => {
    const focused = document.activeElement
    // Of the body nothing can be shown, and the next Tab would begin at its top.
    if (!focused || focused === before || focused === document.body) return
    focused.scrollIntoView({ block: isCovered(focused) ? 'center' : 'nearest', inline: 'nearest' })
  })
}

/** Lower than any bar. */
const STEP_PX = 24

function isCovered(control: Element): boolean {
  const list = scrollerOf(control)
  const { left, width, top, bottom } = control.getBoundingClientRect()
  const heights = [bottom - 1]
  for (let height = top + 1; height < bottom; height += STEP_PX) heights.push(height)
  return heights.some(height => {
    const seen = document.elementFromPoint(left + width / 2, height)
    return list !== undefined && seen !== null && !list.contains(seen)
  })
}

function scrollerOf({ parentElement: parent }: Element): Element | undefined {
  if (!parent) return undefined
  const scrolls =
    parent.scrollHeight > parent.clientHeight &&
    /auto|scroll/.test(getComputedStyle(parent).overflowY)
  return scrolls ? parent : scrollerOf(parent)
}

/**
 * A button takes no press while its last one is being sent. Browsers would take the focus from it, and the next
 * Tab begin elsewhere. The app ignores its presses by itself.
 */
function keep({ target }: FocusEvent) {
  if (!(target instanceof HTMLButtonElement && target.disabled)) return
  // While it draws, React hears of no focus.
  queueMicrotask(() => {
    if (document.activeElement !== document.body) return
    target.disabled = false
    target.focus({ preventScroll: true })
  })
}
