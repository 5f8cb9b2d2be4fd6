import { historyEntry } from '@quorvex/platform/historyEntry'
import { useIsFocused } from 'expo-router'
import { useEffect, useEffectEvent } from 'react'
import { useSystemBack } from './useSystemBack'

/**
 * For a page that shows others in its own place, under its own address: while one `isOpen`, "Back" leads
 * out of that one, on a phone and in a browser.
 */
export function useInnerPage(isOpen: boolean, goBack: () => void) {
  useSystemBack(isOpen ? goBack : undefined)
  const isInFront = useIsFocused()
  const takeBack = useEffectEvent(() => {
    if (isInFront) goBack()
    return isInFront
  })
  useEffect(() => {
    if (isOpen) historyEntry.add(() => takeBack())
    else historyEntry.remove()
  }, [isOpen])
  useEffect(() => () => historyEntry.forget(), [])
}
