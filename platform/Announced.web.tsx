import { useEffect, useRef } from 'react'
import { View } from 'react-native'
import type { AnnouncedProps } from './Announced'
import { announce } from './announce.web'

/**
 * A live region: screen readers announce its content when it appears, and whenever it changes. Browsers
 * announce nothing when a live region appears together with its content, so this passes the text to
 * `announce`.
 */
export function Announced({ urgent = false, isInitiallySilent = false, ...view }: AnnouncedProps) {
  const ref = useRef<View>(null)
  const announcedText = useRef<string | null>('')
  useEffect(() => {
    const element = ref.current as unknown as HTMLElement
    if (isInitiallySilent) announcedText.current = element.textContent
    const announceChange = () => {
      if (element.textContent === announcedText.current) return
      announcedText.current = element.textContent
      const isVisible = element.getClientRects().length > 0
      // biome-ignore lint/performance/useDomNodeTextContent: innerText separates the words of different lines
      if (isVisible) announce(element.innerText, urgent ? 'assertive' : 'polite', element)
    }
    announceChange()
    const changes = new MutationObserver(announceChange)
    changes.observe(element, { childList: true, characterData: true, subtree: true })
    return () => changes.disconnect()
  }, [urgent, isInitiallySilent])
  return <View {...view} ref={ref} />
}
