import { type Currency, MoneyText, Text } from '@quorvex/ui'

type BalanceAmountProps = { amount: number | undefined; currency: Currency; size?: 'numSm' | 'num' }

/** Shows the amount of a balance, or a dash until it has loaded: an unknown balance may not be empty. */
export function BalanceAmount({ amount, currency, size = 'num' }: BalanceAmountProps) {
  if (amount !== undefined) return <MoneyText amount={amount} currency={currency} size={size} />
  return (
    <Text variant={size} color="textSecondary">
      —
    </Text>
  )
}
