import { gateTone, type MoneyGateDecision } from '@quorvex/exchange/gate'
import { Text, typography, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'

const TWO_LINES = typography.body.lineHeight + typography.caption.lineHeight

type BriefProps = {
  decision: MoneyGateDecision
  children: ReactNode
}

/**
 * What the order will do, in few words above the keypad, or why it can't go out. The words have their
 * room before they are there: nothing moves while figures are typed.
 */
export function Brief({ decision: { kind, title }, children }: BriefProps) {
  return (
    <VStack gap="none" style={{ minHeight: TWO_LINES }}>
      {kind !== 'closed' && children}
      {title && (
        <Text variant="caption" color={gateTone(kind)} align="center">
          {title}
        </Text>
      )}
    </VStack>
  )
}
