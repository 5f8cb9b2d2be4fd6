/*
 * Lays out a player's deposit limits in two cards, one for instant credit and one with a section
 * per payment rail. Everything comes from the one limits object: the instant figures are read from
 * it directly, the rail figures through shared helper functions. Amounts go to the rows as
 * formatted text, except for what is left, which is passed as a number.
 */
import type { DepositLimit } from '@quorvex/api'
import { formatCurrency, formatFeePercentage, type PaymentRail } from '@quorvex/wallet/core'
import { Text, useTheme, View } from '@quorvex/wallet/kit'
import { railCap, railFeeRate, railUsed } from '@quorvex/wallet/money'
import { LimitRow, LimitSection, LimitsCard } from './LimitRows'

/** Shows how much of a deposit is credited at once, how long the rest is held, and the daily limits. */
export function DepositLimitSummary({ depositLimit }: { depositLimit: DepositLimit }) {
  const { theme } = useTheme()
  // The hold period falls back to 0 here because it is used twice, in a row and in the sentence
  // below. Missing instant amounts are replaced by 0 where they are shown.
  const { instant_limit, instant_deposits, instant_available, hold_days = 0 } = depositLimit
  return (
    <View gap="md">
      <LimitsCard
        title="Instant Deposits"
        style={{ backgroundColor: theme.colors.status.successSubtle }}
      >
        <Text variant="caption" color="secondary">
          When you deposit, funds up to your instant limit are credited to your wallet immediately
          so you can start playing right away. This is an advance — the actual bank transfer takes a
          few days to settle.
        </Text>
        <LimitRow label="Instant Limit" value={formatCurrency(instant_limit ?? 0)} />
        <LimitRow label="Currently In-Flight" value={formatCurrency(instant_deposits ?? 0)} />
        <LimitRow label="Available Instantly" left={instant_available ?? 0} />
        <LimitRow label="Hold Period" value={`${hold_days} days`} />
        <Text variant="caption" color="tertiary">
          {`Any deposit amount beyond your instant limit is held for ${hold_days} days while funds transfer from your bank. All deposits must settle before they are eligible for withdrawal.`}
        </Text>
      </LimitsCard>
      <LimitsCard title="Daily Deposit Limits">
        <Rail title="ACH (Bank Transfer)" rail="ach" limits={depositLimit} />
        <Rail title="Card" rail="card" limits={depositLimit} />
      </LimitsCard>
    </View>
  )
}

/**
 * The rail selects the figures, while the title is only a heading.
 */
type RailProps = { title: string; rail: PaymentRail; limits: DepositLimit }

function Rail({ title, rail, limits }: RailProps) {
  // Both values stay numbers until they are shown, because the remaining amount is their
  // difference: a cap of 500 with 120 used leaves 380.
  const [cap, used] = [railCap(limits, rail), railUsed(limits, rail)]
  return (
    <LimitSection title={title}>
      <LimitRow label="Daily Limit" value={formatCurrency(cap)} />
      <LimitRow label="Used Today" value={formatCurrency(used)} />
      <LimitRow label="Remaining" left={cap - used} />
      <LimitRow label="Fee" value={formatFeePercentage(railFeeRate(limits, rail))} />
    </LimitSection>
  )
}
