/*
 * Itemises a planned deposit: amount, fee, total charge and the division into instant and held
 * money. The figures come from the plan that `useDeposit` recalculates as the player types, so
 * nothing is computed here beyond formatting.
 */
import { Announced } from '@quorvex/platform/Announced'
import { Card, Divider, formatDate, KeyValueRow, MoneyText, Text } from '@quorvex/ui'
import { formatCurrency, formatFeePercentage } from '@quorvex/wallet/core'
import type { Deposit } from './useDeposit'

/** Shows the fee, and how much of the deposit is available at once and how much later. */
export function DepositBreakdown({ plan, account, limit, shortfall }: Deposit) {
  // The plan is missing until both the accounts and the limits have loaded. An amount of zero or a
  // problem also hides the card, because the form reports problems at the amount field.
  if (!plan || plan.amount === 0 || plan.problem) return null
  const { amount, feeRate, split, clearsAt } = plan
  const day = formatDate(clearsAt, 'date')
  const instantLimit = formatCurrency(limit?.instant_limit ?? 0)
  const clearing = formatCurrency(limit?.instant_deposits ?? 0)
  // Used only in the held branch below. Held money can't pay for the waiting order, so the note
  // names just the instant part.
  const shortfallNote =
    shortfall > 0 ? ` Only ${formatCurrency(split.instant)} will count toward this order.` : ''
  return (
    <Card gap="xs">
      <KeyValueRow label="Deposit" value={<MoneyText amount={amount} />} />
      <KeyValueRow
        label={`Fee (${formatFeePercentage(feeRate)})`}
        value={<MoneyText amount={split.fee} />}
      />
      <Divider />
      <Announced>
        <KeyValueRow
          label={`Charged to ${account?.account_label || 'your account'}`}
          value={<MoneyText amount={split.charged} />}
        />
      </Announced>
      <Divider />
      {split.held > 0 ? (
        <>
          <KeyValueRow
            label="Available to trade right away"
            value={<MoneyText amount={split.instant} />}
          />
          <Announced>
            <KeyValueRow label={`Held until ${day}`} value={<MoneyText amount={split.held} />} />
          </Announced>
          <Text variant="caption" color="textSecondary">
            {`Your instant limit is ${instantLimit} and ${clearing} is still clearing. The rest is available on ${day}.${shortfallNote}`}
          </Text>
        </>
      ) : (
        <KeyValueRow label="Available to trade" value="right away" />
      )}
    </Card>
  )
}
