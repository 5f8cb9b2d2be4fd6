/*
 * Sums up the deposit and withdrawal limits on the wallet's home, with a link to the full list.
 * The two queries load independently, so the withdrawal row can show a dash while the deposit rows
 * already have amounts.
 */
import { Button, Card, formatMoney, KeyValueRow, SectionHeader, VStack } from '@quorvex/ui'
import { useDepositLimit, useWithdrawLimit } from '@quorvex/wallet/core'
import { railRemaining } from '../rules/walletMoney'

export function LimitsSummary({ onOpen }: { onOpen: () => void }) {
  const { data: deposits } = useDepositLimit()
  const { data: withdrawals } = useWithdrawLimit()
  // Stays undefined until the deposit limits arrive, which gives the dash below. The available
  // part is held at zero or above: -5 available with a limit of 100 reads as zero of 100, not as a
  // negative amount.
  const instant =
    deposits &&
    `${formatMoney(Math.max(0, deposits.instant_available ?? 0))} of ${formatMoney(deposits.instant_limit ?? 0)}`
  return (
    <VStack>
      <SectionHeader
        title="Limits"
        right={<Button title="All limits" variant="link" onPress={onOpen} />}
      />
      <Card gap="xs">
        <KeyValueRow label="Instant limit" value={instant ?? '—'} />
        <KeyValueRow
          label="Bank deposits today"
          value={deposits ? formatMoney(railRemaining(deposits, 'ach')) : '—'}
        />
        <KeyValueRow
          label="Card deposits today"
          value={deposits ? formatMoney(railRemaining(deposits, 'card')) : '—'}
        />
        <KeyValueRow
          label="Withdrawals this week"
          value={
            withdrawals
              ? `${withdrawals.week_withdraw_count ?? 0} of ${withdrawals.withdraws_per_week ?? 0} used`
              : '—'
          }
        />
      </Card>
    </VStack>
  )
}
