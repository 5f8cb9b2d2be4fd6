/*
 * Renders a foldable card: the instant amount is its heading, and the daily figures for the
 * account's payment type are its content. The limits arrive ready as a prop, so nothing is loaded
 * here and missing figures count as 0.
 */
import type { DepositLimit, PaymentAccount } from '@quorvex/api'
import { formatCurrency, isBank as isBankAccount } from '@quorvex/wallet/core'
import { View } from '@quorvex/wallet/kit'
import { MIN_DEPOSIT } from '@quorvex/wallet/money'
import { ExpandableCard } from '../ExpandableCard'
import { ValueRow } from '../ValueRow'

type LimitsCardProps = { limits: DepositLimit; account: PaymentAccount }

/** Shows how much of a deposit is credited at once. A press unfolds the daily limit. */
export function LimitsCard({ limits, account }: LimitsCardProps) {
  // A missing amount becomes 0, which also gives the card the error tone.
  const instant = limits.instant_available ?? 0
  return (
    <ExpandableCard
      title="Instant Available"
      value={formatCurrency(instant)}
      tone={instant > 0 ? 'success' : 'error'}
    >
      <DailyLimits limits={limits} account={account} />
    </ExpandableCard>
  )
}

function DailyLimits({ limits, account }: LimitsCardProps) {
  const isBank = isBankAccount(account)
  // The bank flag selects cap and usage from the same pair of fields. A bank account without an
  // ACH limit gets 0, not the card limit.
  const cap = (isBank ? limits.ach_daily_limit : limits.card_daily_limit) ?? 0
  const used = (isBank ? limits.last_days_ach_deposits : limits.last_days_card_deposits) ?? 0
  // With a cap of 500 and 120 used, 380 is left.
  const left = cap - used
  return (
    <View gap="xs">
      <ValueRow label={isBank ? 'ACH Daily Limit' : 'Daily Limit'} value={formatCurrency(cap)} />
      <ValueRow label="Rolling 24hr Deposits" value={`(${formatCurrency(used)})`} />
      <ValueRow
        label={isBank ? 'ACH Available' : 'Available'}
        value={formatCurrency(left)}
        color={left > MIN_DEPOSIT ? 'success' : 'error'}
      />
    </View>
  )
}
