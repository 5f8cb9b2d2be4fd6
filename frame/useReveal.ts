import { useState } from 'react'
import type { LayoutChangeEvent, LayoutRectangle } from 'react-native'

/** Measures the items of a scrolling row, so that the selected one can be scrolled into view. */
export function useReveal(chosen: string | undefined) {
  const [places, setPlaces] = useState<Record<string, LayoutRectangle>>({})
  return {
    revealAt: chosen === undefined ? undefined : places[chosen],
    placeItem: (item: string, { nativeEvent: { layout } }: LayoutChangeEvent) =>
      setPlaces(known => ({ ...known, [item]: layout })),
  }
}
