/*
 * Fills an account tile for the checkout with the payment method, a star for the default account
 * and, for the player's own balance, the amount.
 */
import type { PaymentAccount } from '@quorvex/api'
import { formatCurrency, getMethodLabel, methodOf } from '@quorvex/wallet/core'
import { StarIcon, Text, useTheme } from '@quorvex/wallet/kit'
import { AccountTile } from './AccountTile'

type CheckoutPayCardProps = {
  account: PaymentAccount
  isSelected: boolean
  /** Shown only if the account is the player's own balance. */
  balance?: number
  onPress: () => void
}

/**
 * The balance is taken out because the tile has no such prop. It is compared with undefined, so a
 * balance of 0 is still shown.
 */
export function CheckoutPayCard({ balance, ...tile }: CheckoutPayCardProps) {
  const { theme } = useTheme()
  const { account } = tile
  return (
    <AccountTile {...tile}>
      <Text variant="caption" color="tertiary">
        {getMethodLabel(account)}
      </Text>
      {account.default_account && <StarIcon size={12} filled color={theme.colors.status.warning} />}
      {methodOf(account)?.isBalance && balance !== undefined && (
        <Text variant="caption">{formatCurrency(balance)}</Text>
      )}
    </AccountTile>
  )
}
