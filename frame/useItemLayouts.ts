import { useState } from 'react'
import type { LayoutChangeEvent, LayoutRectangle } from 'react-native'

/** Measures the items of a scrolling row, so that the selected one can be scrolled into view. */
export function useItemLayouts(selected: string | undefined) {
  const [layouts, setLayouts] = useState<Record<string, LayoutRectangle>>({})
  return {
    revealAt: selected === undefined ? undefined : layouts[selected],
    onItemLayout: (item: string, { nativeEvent: { layout } }: LayoutChangeEvent) =>
      setLayouts(known => ({ ...known, [item]: layout })),
  }
}
