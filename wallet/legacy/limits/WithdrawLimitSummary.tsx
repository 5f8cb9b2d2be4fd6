/*
 * Turns the withdrawal limits from the API into one card with a weekly and a daily section. Each
 * section shows the limit, the amount used and the remainder, which is computed here.
 */
import type { WithdrawLimit } from '@quorvex/api'
import { formatCurrency } from '@quorvex/wallet/core'
import { View } from '@quorvex/wallet/kit'
import { LimitRow, LimitSection, LimitsCard } from './LimitRows'

/** Shows how often per week and how much per day the player can withdraw. */
export function WithdrawLimitSummary({ withdrawLimit }: { withdrawLimit: WithdrawLimit }) {
  // A missing field counts as 0, so an absent limit appears as 0 with nothing remaining, not as
  // unlimited. With 5 per week and 2 used, the remainder is 3.
  const perWeek = withdrawLimit.withdraws_per_week ?? 0
  const thisWeek = withdrawLimit.week_withdraw_count ?? 0
  const cap = withdrawLimit.ach_daily_limit ?? 0
  const used = withdrawLimit.last_days_ach_withdraws ?? 0
  return (
    <View gap="md">
      <LimitsCard title="Withdrawal Limits">
        <LimitSection title="Weekly">
          <LimitRow label="Transactions Per Week" value={String(perWeek)} />
          <LimitRow label="Used This Week" value={String(thisWeek)} />
          <LimitRow label="Remaining" left={perWeek - thisWeek} format={String} />
        </LimitSection>
        <LimitSection title="Daily Limits">
          <LimitRow label="ACH Daily" value={formatCurrency(cap)} />
          <LimitRow label="ACH Used" value={formatCurrency(used)} />
          <LimitRow label="ACH Remaining" left={cap - used} />
        </LimitSection>
      </LimitsCard>
    </View>
  )
}
