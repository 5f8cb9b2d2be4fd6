import { Announced } from '@quorvex/platform/Announced'
import { Icon, type IconProps, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'
import type { TransferEnd } from './transferEnd'

const ICONS: Record<TransferEnd['kind'], Pick<IconProps, 'name' | 'color'>> = {
  done: { name: 'circle-check', color: 'positive' },
  failed: { name: 'circle-alert', color: 'negative' },
  pending: { name: 'clock', color: 'textSecondary' },
  unknown: { name: 'triangle-alert', color: 'warning' },
}

/** Texts for a transfer without a response: nobody knows whether the service has received it. */
export const NO_RESPONSE_TEXT = {
  title: 'No answer yet',
  message: 'We don’t know yet whether this went through. Your activity will tell.',
}

type TransferOutcomeProps = {
  kind: TransferEnd['kind']
  /** Undefined while it is still loading. */
  message: string | undefined
  children?: ReactNode
}

/** Shows how a transfer has ended. `children` appear below the message. */
export function TransferOutcome({ kind, message, children }: TransferOutcomeProps) {
  return (
    <VStack gap="lg" paddingY="xl" align="center">
      <Icon size={48} {...ICONS[kind]} />
      <Announced>
        <Text align="center">{message}</Text>
      </Announced>
      {children}
    </VStack>
  )
}
