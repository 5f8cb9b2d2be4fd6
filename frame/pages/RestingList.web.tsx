import { Kept } from '@quorvex/ui'
import { useIsFocused } from 'expo-router'
import { memo, type ReactNode, useLayoutEffect, useState } from 'react'

/**
 * Wraps a list on a page that other pages may cover. In a browser, a covered page has no layout. The list
 * would measure a height of 0 there and lose its scroll position, so it is paused.
 */
export function RestingList({ children }: { children: ReactNode }) {
  const isFocused = useIsFocused()
  const [isAwake, setIsAwake] = useState(isFocused)
  useLayoutEffect(() => setIsAwake(isFocused), [isFocused])
  return (
    <Kept isShown={isFocused}>
      <AsItWas isHeld={!isFocused || !isAwake}>{children}</AsItWas>
    </Kept>
  )
}

/**
 * Passes updates to the list only while it is active. A paused list measures nothing, and
 * would look for entries that are gone.
 */
const AsItWas = memo(
  ({ children }: { children: ReactNode; isHeld: boolean }) => children,
  (_before, { isHeld }) => isHeld,
)
