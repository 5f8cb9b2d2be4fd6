/*
 * Stacks a caption above an amount with no gap between them, and leaves room beside the amount for
 * further content from the caller.
 */
import { HStack, MoneyText, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'

type FigureProps = {
  label: string
  amount: number
  tone?: 'neutral' | 'secondary'
  /** Stands after the amount. */
  children?: ReactNode
}

/** An amount under its name. */
export function Figure({ label, amount, tone, children }: FigureProps) {
  return (
    <VStack gap="none">
      <Text variant="caption" color="textSecondary">
        {label}
      </Text>
      <HStack gap="xs">
        <MoneyText amount={amount} size="numSm" tone={tone} />
        {children}
      </HStack>
    </VStack>
  )
}
