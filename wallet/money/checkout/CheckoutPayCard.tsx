import type { PaymentAccount } from '@quorvex/api'
import { formatCurrency } from '@quorvex/wallet/core'
import { StarIcon, Text, useTheme } from '@quorvex/wallet/kit'
import { AccountTile } from './AccountTile'
import { kindOf } from './accountKinds'

type CheckoutPayCardProps = {
  account: PaymentAccount
  isSelected: boolean
  /** Told on the player's own wallet. */
  balance?: number
  onPress: () => void
}

/** One account to pay with. */
export function CheckoutPayCard({ balance, ...tile }: CheckoutPayCardProps) {
  const { theme } = useTheme()
  const { account_type, default_account } = tile.account
  return (
    <AccountTile {...tile}>
      <Text variant="caption" color="tertiary">
        {account_type === 'quorvex' && balance !== undefined
          ? formatCurrency(balance)
          : kindOf(tile.account)}
      </Text>
      {default_account && <StarIcon size={12} filled color={theme.colors.status.warning} />}
    </AccountTile>
  )
}
