/*
 * Lays out the stake and the possible payout of a head-to-head as two rows, in a currency that the
 * caller chooses.
 */
import { type Currency, HStack, KeyValueRow, MoneyText, Text } from '@quorvex/ui'
import { payoutOf } from '../terms'

type StakeRowsProps = { amount: number; price: number; currency: Currency }

/** What the player risks in a head-to-head, and what there is to win. */
export function StakeRows({ amount, price, currency }: StakeRowsProps) {
  const payout = payoutOf(amount, price)
  // The payout includes the stake, so the gain is the difference. It stops at zero: a payout below
  // the stake reads "(+0.00)", not a negative gain.
  const profit = Math.max(0, payout - amount)
  return (
    <>
      <KeyValueRow label="You put up" value={<MoneyText amount={amount} currency={currency} />} />
      <KeyValueRow
        label="You win"
        value={
          <HStack gap="xs">
            <MoneyText amount={payout} currency={currency} />
            <Text variant="caption" color="textSecondary">{`(+${profit.toFixed(2)})`}</Text>
          </HStack>
        }
      />
    </>
  )
}
