import { type RefObject, useEffect } from 'react'
import type { ScrollView } from 'react-native'

/** A plain mouse wheel moves a horizontal strip, or a mouse could not reach its hidden end. */
export function useSidewaysWheel(scroller: RefObject<ScrollView | null>) {
  useEffect(() => {
    const strip: HTMLElement | undefined = scroller.current?.getScrollableNode()
    if (!strip) return
    const turn = (event: WheelEvent) => {
      if (Math.abs(event.deltaX) > Math.abs(event.deltaY)) return
      const before = strip.scrollLeft
      strip.scrollLeft += event.deltaY
      // At its end the strip lets the page scroll on.
      if (strip.scrollLeft !== before) event.preventDefault()
    }
    strip.addEventListener('wheel', turn, { passive: false })
    return () => strip.removeEventListener('wheel', turn)
  }, [scroller])
}
