import type { PaymentAccount } from '@quorvex/api'
import { MovingView, movement, useMotion } from '@quorvex/ui'
import { formatCurrency, getAccountDisplayLabel } from '@quorvex/wallet/core'
import { getAccountTypeIcon, StarIcon, Text, useTheme, View } from '@quorvex/wallet/kit'
import { Pressable } from 'react-native'
import { kindOf } from './accountKinds'

const BEATING = movement(
  { from: { transform: [{ scale: 1 }] }, to: { transform: [{ scale: 1.06 }] } },
  { ms: 800, curve: 'ease-in-out', repeats: 'backAndForth' },
)

type CheckoutPayCardProps = {
  account: PaymentAccount
  isSelected: boolean
  /** Told on the player's own wallet. */
  balance?: number
  onPress: () => void
}

/** One account to pay with. The chosen one beats. */
export function CheckoutPayCard({ account, isSelected, balance, onPress }: CheckoutPayCardProps) {
  const { theme } = useTheme()
  const { reduced } = useMotion()
  const { primary, surface, border, text, status } = theme.colors
  const { account_type, ach_detail, default_account } = account
  return (
    <MovingView style={isSelected && !reduced && BEATING}>
      <Pressable
        role="radio"
        aria-checked={isSelected}
        onPress={onPress}
        style={{
          width: 132,
          minHeight: 120,
          alignItems: 'center',
          justifyContent: 'center',
          gap: 6,
          padding: theme.spacing.sm,
          borderRadius: theme.borderRadius.lg,
          borderWidth: isSelected ? 2 : 1,
          borderColor: isSelected ? primary.default : border.default,
          backgroundColor: isSelected ? theme.colors.status.infoSubtle : surface.elevated,
        }}
      >
        <View
          rounded="full"
          style={{
            width: 40,
            height: 40,
            alignItems: 'center',
            justifyContent: 'center',
            backgroundColor: isSelected ? primary.default : surface.base,
          }}
        >
          {getAccountTypeIcon(
            account_type,
            ach_detail?.ach_type,
            22,
            isSelected ? '#fff' : text.tertiary,
          )}
        </View>
        <Text variant="caption" semibold center numberOfLines={1}>
          {getAccountDisplayLabel(account)}
        </Text>
        <View style={{ flexDirection: 'row', alignItems: 'center', gap: 4 }}>
          <Text variant="caption" color="tertiary">
            {kindOf(account)}
          </Text>
          {default_account && <StarIcon size={12} filled color={status.warning} />}
        </View>
        {account_type === 'quorvex' && balance !== undefined && (
          <Text variant="caption" semibold>
            {formatCurrency(balance)}
          </Text>
        )}
      </Pressable>
    </MovingView>
  )
}
