import type { WithdrawLimit } from '@quorvex/api'
import { formatCurrency } from '@quorvex/wallet/core'
import { View } from '@quorvex/wallet/kit'
import { readNumber } from '@quorvex/wallet/money'
import { LimitRow, LimitSection, LimitsCard } from './LimitRows'

/** How often in a week, and how much in a day, money can be taken out. */
export function WithdrawLimitSummary({ withdrawLimit }: { withdrawLimit: WithdrawLimit }) {
  const perWeek = readNumber(withdrawLimit.withdraws_per_week)
  const thisWeek = readNumber(withdrawLimit.week_withdraw_count)
  const cap = readNumber(withdrawLimit.ach_daily_limit)
  const used = readNumber(withdrawLimit.last_days_ach_withdraws)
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
