/*
 * Lets the player switch between a summary of the deposit limits and one of the withdrawal limits.
 * Both are read as soon as the component mounts, and the local choice only selects which result is
 * drawn. If the chosen one can't be loaded, an error with a retry button takes the place of its
 * summary. A referral code, when given, is shown below in its own box.
 */
import { useDepositLimit, useWithdrawLimit } from '@quorvex/wallet/core'
import { Button, Text, useTheme, View } from '@quorvex/wallet/kit'
import { useState } from 'react'
import { LoadingError } from '../LoadingError'
import { DepositLimitSummary } from './DepositLimitSummary'
import { WithdrawLimitSummary } from './WithdrawLimitSummary'

const CHOICES = { deposit: 'Deposit Limits', withdraw: 'Withdraw Limits' } as const

/** Shows the player's limits for deposits and withdrawals. */
export function WalletSettings({ referralCode }: { referralCode?: string }) {
  const { theme } = useTheme()
  const [shown, setShown] = useState<keyof typeof CHOICES>('deposit')
  const deposits = useDepositLimit()
  const withdrawals = useWithdrawLimit()
  // The error and its retry belong to the visible choice alone: while deposits are shown, a failed
  // read of the withdrawal limits stays unseen until the player switches. Waiting for isFetched
  // keeps the error from flashing up during the first read.
  const read = shown === 'deposit' ? deposits : withdrawals
  return (
    <View gap="md">
      <Text variant="h3" role="heading" aria-level={2}>
        Wallet Settings
      </Text>
      <View gap="sm" style={{ flexDirection: 'row' }}>
        {(['deposit', 'withdraw'] as const).map(choice => (
          <Button
            key={choice}
            size="sm"
            variant={choice === shown ? 'primary' : 'outline'}
            aria-pressed={choice === shown}
            onPress={() => setShown(choice)}
          >
            {CHOICES[choice]}
          </Button>
        ))}
      </View>
      <View padding="md" rounded="md" style={{ backgroundColor: theme.colors.status.infoSubtle }}>
        <Text variant="caption" center>
          Your limits are personalized and adjust automatically based on your deposit history,
          account age, and verification level.
        </Text>
      </View>
      {shown === 'deposit' && deposits.data && <DepositLimitSummary depositLimit={deposits.data} />}
      {shown === 'withdraw' && withdrawals.data && (
        <WithdrawLimitSummary withdrawLimit={withdrawals.data} />
      )}
      {!read.data && read.isFetched && (
        <LoadingError text="Unable to load your limits" onRetry={() => void read.refetch()} />
      )}
      {referralCode && (
        <View padding="md" gap="xs" rounded="md" bordered>
          <Text variant="caption" color="secondary">
            Referral Code
          </Text>
          <Text semibold>{referralCode}</Text>
        </View>
      )}
    </View>
  )
}
