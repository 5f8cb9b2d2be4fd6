import { KeyValueRow, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'

/** One part of a rules sheet. */
export function RulesSection({ title, children }: { title: string; children: ReactNode }) {
  return (
    <VStack gap="sm">
      <Text variant="label" color="textSecondary">
        {title.toUpperCase()}
      </Text>
      {children}
    </VStack>
  )
}

type RulesFactProps = { label: string; value: string; hint: string }

/** The hint is a sentence: it needs the whole width. */
export function RulesFact({ label, value, hint }: RulesFactProps) {
  return (
    <>
      <KeyValueRow label={label} value={value} />
      <RulesNote text={hint} />
    </>
  )
}

export function RulesNote({ text }: { text: string }) {
  return (
    <Text variant="caption" color="textSecondary">
      {text}
    </Text>
  )
}
