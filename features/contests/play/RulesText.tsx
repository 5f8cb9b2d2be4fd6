/*
 * Supplies the text blocks that rules sheets are put together from. They nest: PlatformFee is a
 * RulesFact, which sets its hint as a RulesNote, and RulesSection puts a heading above whatever it
 * is given. None of them keeps state.
 */
import type { FeePreview, MarketType } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { KeyValueRow, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'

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

/** The hint is a whole sentence, so it gets a line of its own. */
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

type PlatformFeeProps = { preview?: FeePreview; marketType?: MarketType }

/** Renders nothing if there is no fee. */
export function PlatformFee({ preview, marketType }: PlatformFeeProps) {
  // A missing preview and a preview without a fee both count as 0, so a sheet can include
  // PlatformFee without checking first.
  const fee = preview?.fee ?? 0
  if (fee <= 0) return null
  return (
    <RulesFact
      label="Platform fee"
      value={money(fee, marketType)}
      hint="Taken off the pot before it is paid out. The prize pool you see is already net of it."
    />
  )
}
