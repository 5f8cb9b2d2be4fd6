import { type Currency, MoneyText, Text } from '@quorvex/ui'

type PurseAmountProps = { amount: number | undefined; currency: Currency; size?: 'numSm' | 'num' }

/** What a balance holds. One that has not been read shows no figure: it may well not be empty. */
export function PurseAmount({ amount, currency, size = 'num' }: PurseAmountProps) {
  if (amount !== undefined) return <MoneyText amount={amount} currency={currency} size={size} />
  return (
    <Text variant={size} color="textSecondary">
      —
    </Text>
  )
}
