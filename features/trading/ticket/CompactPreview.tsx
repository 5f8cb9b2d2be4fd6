import { gateTone, type MoneyGateDecision } from '@quorvex/exchange/gate'
import { Text, typography, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'

const TWO_LINES = typography.body.lineHeight + typography.caption.lineHeight

type CompactPreviewProps = {
  decision: MoneyGateDecision
  children: ReactNode
}

/**
 * A short summary of the order above the keypad, or the reason why it can't be sent. The minimum height keeps
 * the layout from moving while the player types.
 */
export function CompactPreview({ decision: { kind, title }, children }: CompactPreviewProps) {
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
