import { gateTone, type MoneyGateDecision } from '@quorvex/exchange/gate'
import { CHOOSE_EXPIRY } from '@quorvex/exchange/orders'
import { Text, typography, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'

const TWO_LINES = typography.body.lineHeight + typography.caption.lineHeight

type BriefProps = {
  decision: MoneyGateDecision
  /** The order was to end with a start that has passed. */
  isLate: boolean
  children: ReactNode
}

/**
 * What the order will do, in few words above the keypad, or why it can't go out. The words have their
 * room before they are there: nothing moves while figures are typed.
 */
export function Brief({ decision: { kind, title }, isLate, children }: BriefProps) {
  const reason = title ?? (isLate ? CHOOSE_EXPIRY : undefined)
  return (
    <VStack gap="none" style={{ minHeight: TWO_LINES }}>
      {children}
      {reason && (
        <Text variant="caption" color={title ? gateTone(kind) : 'warning'} align="center">
          {reason}
        </Text>
      )}
    </VStack>
  )
}
