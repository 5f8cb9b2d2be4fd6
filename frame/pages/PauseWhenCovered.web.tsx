import { KeepState } from '@quorvex/ui'
import { useIsFocused } from 'expo-router'
import { memo, type ReactNode, useLayoutEffect, useState } from 'react'

/**
 * Wraps a list on a page that other pages may cover. In a browser, a covered page has no layout. The list
 * would measure a height of 0 there and lose its scroll position, so it is paused.
 */
export function PauseWhenCovered({ children }: { children: ReactNode }) {
  const isFocused = useIsFocused()
  const [isActive, setIsActive] = useState(isFocused)
  useLayoutEffect(() => setIsActive(isFocused), [isFocused])
  return (
    <KeepState isShown={isFocused}>
      <Frozen isFrozen={!isFocused || !isActive}>{children}</Frozen>
    </KeepState>
  )
}

/**
 * Passes updates to the list only while it is active. The effects of a paused list don't run, and the list
 * fails if its entries change meanwhile.
 */
const Frozen = memo(
  ({ children }: { children: ReactNode; isFrozen: boolean }) => children,
  (_before, { isFrozen }) => isFrozen,
)
