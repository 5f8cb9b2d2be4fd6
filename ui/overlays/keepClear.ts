import { type RefObject, useEffect } from 'react'
import type { View } from 'react-native'
import { createStore, useStore } from 'zustand'

/** A place on the screen, in its window. */
export type Rect = { x: number; y: number; width: number; height: number }

const places = createStore<View[]>(() => [])

/** Keeps toasts off what the player presses next: the way back, or a strip of choices. */
export function useKeepClear(place: RefObject<View | null>) {
  useEffect(() => {
    const view = place.current
    if (!view) return
    places.setState(others => [...others, view], true)
    return () => places.setState(others => others.filter(other => other !== view), true)
  }, [place])
}

export function usePlacesToKeepClear(): View[] {
  return useStore(places)
}

export function rectOf(view: View): Promise<Rect> {
  return new Promise(resolve =>
    view.measureInWindow((x, y, width, height) => resolve({ x, y, width, height })),
  )
}

/** Where something of this height can stand without covering any of the places: below them, if need be. */
export function topClearOf(places: Rect[], usualTop: number, height: number, gap: number): number {
  return [...places]
    .sort((one, other) => one.y - other.y)
    .reduce((top, place) => {
      const end = place.y + place.height
      return place.y < top + height && end > top ? end + gap : top
    }, usualTop)
}
