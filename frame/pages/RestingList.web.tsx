import { Kept } from '@quorvex/ui'
import { useIsFocused } from 'expo-router'
import { memo, type ReactNode, useLayoutEffect, useState } from 'react'

/**
 * Holds a list of a page that others may cover. A browser takes a covered page out of its layout: a list
 * that measured itself there would find no height, and lose the place that the player comes back to.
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
 * What happened meanwhile reaches the list once it is awake. At rest it measures nothing, and would look
 * for entries that are gone.
 */
const AsItWas = memo(
  ({ children }: { children: ReactNode; isHeld: boolean }) => children,
  (_before, { isHeld }) => isHeld,
)
