import { type RefObject, useEffect } from 'react'
import type { ScrollView } from 'react-native'

/** Lets a mouse wheel scroll a horizontal strip. Otherwise mouse users could not reach its hidden end. */
export function useHorizontalWheel(scroller: RefObject<ScrollView | null>) {
  useEffect(() => {
    const strip: HTMLElement | undefined = scroller.current?.getScrollableNode()
    if (!strip) return
    const handleWheel = (event: WheelEvent) => {
      if (Math.abs(event.deltaX) > Math.abs(event.deltaY)) return
      const before = strip.scrollLeft
      strip.scrollLeft += event.deltaY
      // At the end of the strip, the wheel scrolls the page.
      if (strip.scrollLeft !== before) event.preventDefault()
    }
    strip.addEventListener('wheel', handleWheel, { passive: false })
    return () => strip.removeEventListener('wheel', handleWheel)
  }, [scroller])
}
