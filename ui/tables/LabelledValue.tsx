/*
 * Puts a small caption above its children, which are rendered as they are, so a plain string needs
 * its own Text.
 */
import type { ReactNode } from 'react'
import { VStack } from '../layout/Box'
import { Text } from '../text/Text'

type LabelledValueProps = { label: string; children: ReactNode }

/** A value below its label. */
export function LabelledValue({ label, children }: LabelledValueProps) {
  return (
    <VStack gap="none">
      <Text variant="caption" color="textSecondary">
        {label}
      </Text>
      {children}
    </VStack>
  )
}
