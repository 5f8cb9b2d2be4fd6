import { type RefObject, useEffect } from 'react'
import type { View } from 'react-native'
import { createStore, useStore } from 'zustand'

/** A rectangle in window coordinates. */
export type Rect = { x: number; y: number; width: number; height: number }

type Place = { view: View; use: 'pressed' | 'typed' }

const places = createStore<Place[]>(() => [])

/**
 * Keeps toasts from covering a view that the player uses next: the back button, a strip of choices, or a
 * field that has the focus or an error.
 */
export function useKeepClear(ref: RefObject<View | null>, use: Place['use'] | false = 'pressed') {
  useEffect(() => {
    const view = ref.current
    if (!view || !use) return
    const place = { view, use }
    places.setState(others => [...others, place], true)
    return () => places.setState(others => others.filter(other => other !== place), true)
  }, [ref, use])
}

export function usePlacesToKeepClear(): Place[] {
  return useStore(places)
}

export function rectOf(view: View): Promise<Rect> {
  return new Promise(resolve =>
    view.measureInWindow((x, y, width, height) => resolve({ x, y, width, height })),
  )
}

/**
 * Returns the top position for a toast of this height so that it covers none of the places. If necessary, it
 * is below them.
 */
export function topClearOf(places: Rect[], usualTop: number, height: number, gap: number): number {
  return [...places]
    .sort((one, other) => one.y - other.y)
    .reduce((top, place) => {
      const end = place.y + place.height
      return place.y < top + height && end > top ? end + gap : top
    }, usualTop)
}
