/*
 * Wraps an amount and optional content beside it in the labelled layout that the contest and
 * parlay cards use for their figures.
 */
import { HStack, LabelledValue, MoneyText } from '@quorvex/ui'
import type { ReactNode } from 'react'

type LabelledAmountProps = {
  label: string
  amount: number
  tone?: 'neutral' | 'secondary'
  /** Shown after the amount. */
  children?: ReactNode
}

/** An amount with its label. */
export function LabelledAmount({ label, amount, tone, children }: LabelledAmountProps) {
  return (
    <LabelledValue label={label}>
      <HStack gap="xs">
        <MoneyText amount={amount} size="numSm" tone={tone} />
        {children}
      </HStack>
    </LabelledValue>
  )
}
