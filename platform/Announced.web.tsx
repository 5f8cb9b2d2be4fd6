import { useEffect, useRef } from 'react'
import { View } from 'react-native'
import type { AnnouncedProps } from './Announced'
import { announce } from './announce.web'

/**
 * A live region: screen readers announce its content when it appears, and whenever it changes. Browsers
 * announce nothing when a live region appears together with its content, so this passes the text to
 * `announce`.
 */
export function Announced({ urgent = false, isKnown = false, ...view }: AnnouncedProps) {
  const ref = useRef<View>(null)
  const told = useRef<string | null>('')
  useEffect(() => {
    const place = ref.current as unknown as HTMLElement
    if (isKnown) told.current = place.textContent
    const tell = () => {
      if (place.textContent === told.current) return
      told.current = place.textContent
      const isDrawn = place.getClientRects().length > 0
      // biome-ignore lint/performance/useDomNodeTextContent: innerText separates the words of different lines
      if (isDrawn) announce(place.innerText, urgent ? 'assertive' : 'polite', place)
    }
    tell()
    const changes = new MutationObserver(tell)
    changes.observe(place, { childList: true, characterData: true, subtree: true })
    return () => changes.disconnect()
  }, [urgent, isKnown])
  return <View {...view} ref={ref} />
}
