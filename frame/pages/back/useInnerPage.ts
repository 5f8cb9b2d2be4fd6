import { historyEntry } from '@quorvex/platform/historyEntry'
import { useEffect, useEffectEvent } from 'react'
import { useSystemBack } from './useSystemBack'

/**
 * For a page that shows others in its own place, under its own address: while one `isOpen`, "Back" leads
 * out of that one, on a phone and in a browser.
 */
export function useInnerPage(isOpen: boolean, goBack: () => void) {
  useSystemBack(isOpen ? goBack : undefined)
  const leave = useEffectEvent(goBack)
  useEffect(() => (isOpen ? historyEntry.add(() => leave()) : undefined), [isOpen])
}
