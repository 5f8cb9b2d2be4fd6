import { type RefObject, useEffect } from 'react'
import type { View } from 'react-native'
import { createStore, useStore } from 'zustand'

/** A rectangle in window coordinates. */
export type Rect = { x: number; y: number; width: number; height: number }

type UncoveredEntry = { view: View; use: 'pressed' | 'typed' }

const uncoveredViews = createStore<UncoveredEntry[]>(() => [])

/**
 * Keeps toasts from covering a view that the player uses next: the back button, a strip of choices, or a
 * field that has the focus or an error.
 */
export function useKeepUncovered(
  ref: RefObject<View | null>,
  use: UncoveredEntry['use'] | false = 'pressed',
) {
  useEffect(() => {
    const view = ref.current
    if (!view || !use) return
    const entry = { view, use }
    uncoveredViews.setState(others => [...others, entry], true)
    return () => uncoveredViews.setState(others => others.filter(other => other !== entry), true)
  }, [ref, use])
}

export function useUncoveredViews(): UncoveredEntry[] {
  return useStore(uncoveredViews)
}

export function rectOf(view: View): Promise<Rect> {
  return new Promise(resolve =>
    view.measureInWindow((x, y, width, height) => resolve({ x, y, width, height })),
  )
}

/**
 * Returns the top position for a toast of this height, so that it covers none of these rectangles. If
 * necessary, it is below them.
 */
export function topBelow(rects: Rect[], usualTop: number, height: number, gap: number): number {
  return [...rects]
    .sort((one, other) => one.y - other.y)
    .reduce((top, rect) => {
      const end = rect.y + rect.height
      return rect.y < top + height && end > top ? end + gap : top
    }, usualTop)
}
