import { useState } from 'react'
import type { LayoutChangeEvent, LayoutRectangle } from 'react-native'

/** Learns where the items of a strip stand, for the chosen one to be brought into view. */
export function useReveal(chosen: string | undefined) {
  const [places, setPlaces] = useState<Record<string, LayoutRectangle>>({})
  return {
    revealAt: chosen === undefined ? undefined : places[chosen],
    placeItem: (item: string, { nativeEvent: { layout } }: LayoutChangeEvent) =>
      setPlaces(known => ({ ...known, [item]: layout })),
  }
}
