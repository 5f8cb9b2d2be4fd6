/*
 * Presents the result of withdrawalLimits as a card whose title row is the withdrawable balance.
 * Unfolded, it goes from the balance to the daily and then the weekly limit. The component
 * calculates nothing: it formats the figures and picks their colours.
 */
import type { WithdrawLimit } from '@quorvex/api'
import { formatCurrency } from '@quorvex/wallet/core'
import { View } from '@quorvex/wallet/kit'
import { ExpandableCard } from '../ExpandableCard'
import { DividerLine } from '../history/TransactionDetail'
import { ValueRow } from '../ValueRow'
import type { withdrawalLimits } from './withdrawRules'

type WithdrawLimitsCardProps = {
  /**
   * The limits as the service reports them, for the rows that explain the result. A missing field
   * is shown as 0.
   */
  limits: WithdrawLimit
  /**
   * The derived figures. With a daily limit of 30 and 5 already withdrawn, daily is 25.
   */
  available: ReturnType<typeof withdrawalLimits>
}

/** Shows how much can be withdrawn. A press unfolds the limits on which it depends. */
export function WithdrawLimitsCard({ limits, available }: WithdrawLimitsCardProps) {
  const { balance, clearing, withdrawable, daily, weekly } = available
  // Exactly 0 counts as used up and gets the error colour.
  const tone = (left: number) => (left > 0 ? 'success' : 'error')
  // Parentheses mark an amount that is subtracted from the row above it.
  const minus = (amount: number) => `(${formatCurrency(amount)})`
  return (
    <ExpandableCard
      title="Withdrawable Balance"
      value={formatCurrency(withdrawable)}
      tone={tone(withdrawable)}
    >
      <View gap="xs">
        <ValueRow label="Balance" value={formatCurrency(balance)} color="success" />
        {clearing > 0 && (
          <ValueRow label="Unsettled Deposits" value={minus(clearing)} color="error" />
        )}
        <DividerLine />
        <ValueRow
          label="ACH Daily Limit"
          value={formatCurrency(limits.ach_daily_limit ?? 0)}
          color="success"
        />
        <ValueRow
          label="Rolling 24hr Withdrawals"
          value={minus(limits.last_days_ach_withdraws ?? 0)}
          color="error"
        />
        <ValueRow label="Daily Available" value={formatCurrency(daily)} color={tone(daily)} />
        <DividerLine />
        <ValueRow label="Weekly Limit" value={`${limits.withdraws_per_week ?? 0} per week`} />
        <ValueRow label="Remaining This Week" value={String(weekly)} color={tone(weekly)} />
      </View>
    </ExpandableCard>
  )
}
