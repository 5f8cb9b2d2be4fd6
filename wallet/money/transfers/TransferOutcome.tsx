import { Announced } from '@quorvex/platform/Announced'
import { Icon, type IconProps, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'
import type { TransferEnd } from './transferEnd'

const MARKS: Record<TransferEnd['kind'], Pick<IconProps, 'name' | 'color'>> = {
  done: { name: 'circle-check', color: 'positive' },
  failed: { name: 'circle-alert', color: 'negative' },
  pending: { name: 'clock', color: 'textSecondary' },
  unknown: { name: 'triangle-alert', color: 'warning' },
}

/** What the player reads while nobody knows whether the service has it. */
export const NO_ANSWER = {
  title: 'No answer yet',
  message: 'We don’t know yet whether this went through. Your activity will tell.',
}

type TransferOutcomeProps = {
  kind: TransferEnd['kind']
  /** Nothing while it is still being read. */
  message: string | undefined
  children?: ReactNode
}

/** How a transfer ended, with what follows from it beneath. */
export function TransferOutcome({ kind, message, children }: TransferOutcomeProps) {
  return (
    <VStack gap="lg" paddingY="xl" align="center">
      <Icon size={48} {...MARKS[kind]} />
      <Announced>
        <Text align="center">{message}</Text>
      </Announced>
      {children}
    </VStack>
  )
}
