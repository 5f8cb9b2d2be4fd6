/*
 * Draws one payment account as a row: a press area with icon and texts, then a status dot and a
 * star. The card keeps no state of its own. It reports presses through the callbacks, and the
 * caller answers with a new `selected` or a changed account. An account with `ibt_placeholder`
 * gets fixed texts that invite the player to link a bank, and no star.
 */
import type { PaymentAccount } from '@quorvex/api'
import {
  formatCurrency,
  getAccountDisplayLabel,
  getMethodLabel,
  methodOf,
  useWallet,
} from '@quorvex/wallet/core'
import { getAccountTypeIcon, StarIcon, Text, useTheme, View } from '@quorvex/wallet/kit'
import { Pressable } from 'react-native'

export type AccountActions = {
  onPress?: (account: PaymentAccount) => void
  /**
   * Without it the star is disabled and merely marks the default account.
   */
  onSetDefault?: (account: PaymentAccount) => void
}

type AccountCardProps = AccountActions & { account: PaymentAccount; selected?: boolean }

/** Shows a payment method. A star marks the default one. */
export function AccountCard(props: AccountCardProps) {
  const { account, onPress, onSetDefault, selected = false } = props
  const { theme } = useTheme()
  const { primary, border, surface } = theme.colors
  return (
    // The star is next to the card's press area, not inside it, because buttons can't be nested.
    <View
      rounded="lg"
      padding="md"
      gap="md"
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        backgroundColor: surface.elevated,
        borderWidth: selected ? 2 : 1,
        borderColor: selected ? primary.default : border.subtle,
      }}
    >
      <Pressable
        role="button"
        aria-selected={selected}
        onPress={() => onPress?.(account)}
        style={{ flex: 1, flexDirection: 'row', alignItems: 'center', gap: theme.spacing.md }}
      >
        <AccountIcon account={account} />
        <AccountText account={account} />
      </Pressable>
      <AccountStatus account={account} onSetDefault={onSetDefault} />
    </View>
  )
}

function AccountIcon({ account: { account_type, ach_detail } }: { account: PaymentAccount }) {
  const { theme } = useTheme()
  // Also colours the circle behind the icon, with `1F` appended as the alpha value: hex 1F is 31
  // of 255, about 12% opacity. This needs a six-digit hex colour, because an `rgba(...)` string
  // with this suffix is invalid.
  const color = theme.colors.primary.default
  return (
    <View
      rounded="full"
      style={{
        width: 36,
        height: 36,
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: `${color}1F`,
      }}
    >
      {getAccountTypeIcon(account_type, ach_detail?.ach_type, 18, color)}
    </View>
  )
}

/**
 * The balance line needs both a method that `methodOf` marks as the balance and a balance in the
 * wallet. If that balance has no amount, it is shown as 0.
 */
function AccountText({ account }: { account: PaymentAccount }) {
  const { balance } = useWallet()
  const { ibt_placeholder } = account
  return (
    <View style={{ flex: 1 }}>
      <Text semibold numberOfLines={1}>
        {ibt_placeholder
          ? 'Securely link a new account and transact instantly'
          : getAccountDisplayLabel(account)}
      </Text>
      <Text variant="caption" color="tertiary">
        {ibt_placeholder ? 'Instant Bank Transfer' : getMethodLabel(account)}
      </Text>
      {methodOf(account)?.isBalance && balance && (
        <Text bold color="link">
          {formatCurrency(balance.balance ?? 0)}
        </Text>
      )}
    </View>
  )
}

/**
 * The star is disabled for the account that is already the default, so a press can't leave the
 * player without one. Its padding of 8 and margin of -8 cancel out in the layout: the press area
 * is 18 + 2 × 8 = 34 wide, but the star takes up 18.
 */
function AccountStatus({ account, onSetDefault }: AccountCardProps) {
  const { theme } = useTheme()
  const { status: statusColors, text } = theme.colors
  const { status, ibt_placeholder, default_account } = account
  // Keyed by any string, because other statuses are looked up too. `pending` has no entry, so its
  // dot falls back to the tertiary text colour.
  const dots: Record<string, string> = {
    active: statusColors.success,
    verify: statusColors.warning,
  }
  return (
    <View gap="sm" style={{ flexDirection: 'row', alignItems: 'center' }}>
      {ibt_placeholder && (
        <Text variant="caption" bold color="warning">
          Link
        </Text>
      )}
      <View
        rounded="full"
        style={{ width: 8, height: 8, backgroundColor: dots[status] ?? text.tertiary }}
      />
      {!ibt_placeholder && (
        <Pressable
          role="button"
          aria-label={
            default_account
              ? `${getAccountDisplayLabel(account)} is the default`
              : `Make ${getAccountDisplayLabel(account)} the default`
          }
          disabled={default_account || !onSetDefault}
          onPress={() => onSetDefault?.(account)}
          style={({ pressed }) => ({ padding: 8, margin: -8, opacity: pressed ? 0.6 : 1 })}
        >
          <StarIcon
            size={18}
            filled={default_account}
            color={default_account ? statusColors.warning : text.tertiary}
          />
        </Pressable>
      )}
    </View>
  )
}
