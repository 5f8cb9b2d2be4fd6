/*
 * Shows the tiles for what the player can do with a payment method. A tile needs its handler from
 * the parent and an account state that allows the action. The recent transactions decide whether
 * removal is blocked, in which case the tile stays visible but can't be pressed and a note tells
 * why.
 */
import type { AccountLimit, AccountSnooze, PaymentAccount, PaymentTransaction } from '@quorvex/api'
import { Card, HStack, Text, useTheme, withAlpha } from '@quorvex/ui'
import { methodOf } from '@quorvex/wallet/core'
import { MoonIcon, ShieldIcon, SpeedometerIcon, StarIcon, TrashIcon } from '@quorvex/wallet/kit'
import { ActionTile } from './ActionTile'

/** The available actions. Those without a handler aren't shown. */
export type AccountOperations = {
  onSetDefault?: () => void
  onSetLimit?: () => void
  onSetSnooze?: () => void
  onRemove?: () => void
  isRemoving?: boolean
}

type AccountActionsProps = AccountOperations & {
  account: PaymentAccount
  /** Null if there is none, undefined if it couldn't be loaded. */
  limit?: AccountLimit | null
  /**
   * As with the limit, null offers the action and undefined hides it, because a snooze that
   * couldn't be loaded may already be running.
   */
  pause?: AccountSnooze | null
  recent: PaymentTransaction[]
}

/**
 * While a recent transaction has one of these statuses, the account can't be removed.
 */
const UNSETTLED = ['pending', 'redirect', 'posted']

export function AccountActions({
  account,
  limit,
  pause,
  recent,
  onSetDefault,
  onSetLimit,
  onSetSnooze,
  onRemove,
  isRemoving = false,
}: AccountActionsProps) {
  const { colors } = useTheme().theme
  const { status, default_account, ibt_placeholder } = account
  // No action applies to an account that isn't active or is a placeholder, so not even “Remove” is
  // shown.
  if (status !== 'active' || ibt_placeholder) return null

  const tinted = (color: string) => ({
    background: withAlpha(color, 0.08),
    border: withAlpha(color, 0.3),
  })
  const neutral = { background: colors.surfaceMuted, border: colors.border }
  // Only an explicit false forbids removal. An account whose method is unknown can still be
  // removed.
  const canRemove = onRemove && methodOf(account)?.isRemovable !== false
  // This sees only the transactions passed in as recent, not the account's whole history.
  const isBusy = recent.some(transaction => UNSETTLED.includes(transaction.status))
  // A limit of null gives “Set Limit”, an active one “Update Limit”. “Remove” loses its press
  // handler while removal is blocked or running, so a second press can't start it again.
  return (
    <HStack gap="md" align="stretch" style={{ flexWrap: 'wrap' }}>
      {onSetDefault && !default_account && (
        <ActionTile
          icon={<StarIcon size={20} color={colors.warning} />}
          label="Set Default"
          subtitle="Make primary"
          {...tinted(colors.warning)}
          onPress={onSetDefault}
        />
      )}
      {onSetLimit && limit !== undefined && (
        <ActionTile
          icon={<SpeedometerIcon color={colors.primary} />}
          label={limit?.status === 'active' ? 'Update Limit' : 'Set Limit'}
          subtitle="Spending control"
          {...tinted(colors.primary)}
          onPress={onSetLimit}
        />
      )}
      {onSetSnooze && pause !== undefined && !pause?.status && (
        <ActionTile
          icon={<MoonIcon color={colors.textSecondary} />}
          label="Snooze"
          subtitle="Pause account"
          {...neutral}
          onPress={onSetSnooze}
        />
      )}
      {canRemove && (
        <ActionTile
          icon={<TrashIcon color={isBusy ? colors.textTertiary : colors.negative} />}
          label="Remove"
          subtitle={isBusy ? 'Unavailable' : isRemoving ? 'Removing…' : 'Delete account'}
          {...(isBusy ? neutral : tinted(colors.negative))}
          onPress={isBusy || isRemoving ? undefined : onRemove}
        />
      )}
      {canRemove && isBusy && (
        <Card tone="sunken" padding="md" style={{ width: '100%' }}>
          <HStack>
            <ShieldIcon color={colors.negative} />
            <Text variant="caption" color="negative" style={{ flex: 1 }}>
              This account has unsettled transactions and cannot be removed until they are complete.
            </Text>
          </HStack>
        </Card>
      )}
    </HStack>
  )
}
