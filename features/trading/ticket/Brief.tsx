import { typography, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'

const TWO_LINES = typography.body.lineHeight + typography.caption.lineHeight

/**
 * What the order will do, in few words above the keypad. The words have their room before they are
 * there: nothing moves while figures are typed.
 */
export function Brief({ children }: { children: ReactNode }) {
  return (
    <VStack gap="none" style={{ minHeight: TWO_LINES }}>
      {children}
    </VStack>
  )
}
