/*
 * Shows either the player's limits or their wallet activity, depending on the kind it is given.
 * The limits come from separate queries for deposits and withdrawals, and the withdrawable amount
 * comes from useWalletMoney. Each part fills in as its own data arrives, so one failed query
 * doesn't hide the others.
 */
import { LoadingErrorCard } from '@quorvex/frame'
import { Card, formatMoney, KeyValueRow, Text, VStack } from '@quorvex/ui'
import { methodOf, useDepositLimit, useWithdrawLimit } from '@quorvex/wallet/core'
import { Stack } from 'expo-router'
import { useWalletMoney } from '../home/useWalletMoney'
import { WalletActivity } from '../home/WalletActivity'
import { MIN_DEPOSIT, MIN_WITHDRAWAL } from '../rules/amounts'
import { RAILS_WITH_OWN_LIMIT, railCap, railRemaining } from '../rules/walletMoney'
import { ViewHeading } from '../ViewHeading'
import { ViewPage } from '../ViewPage'

/** Two read-only pages. */
export function LimitsAndActivity({ kind }: { kind: 'limits' | 'activity' }) {
  // The limits page brings its own heading, so only the activity page sets a title on the
  // navigation stack.
  return (
    <ViewPage>
      {kind === 'activity' && <Stack.Screen options={{ title: 'Wallet activity' }} />}
      <VStack paddingY="lg">{kind === 'limits' ? <Limits /> : <WalletActivity />}</VStack>
    </ViewPage>
  )
}

/** Shows the limits for deposits and withdrawals, and how much of them is left. */
function Limits() {
  // isLoadingError is true only if the first load failed. If a later refetch fails, the earlier
  // numbers stay on screen without the error card.
  const { data: deposits, isLoadingError, refetch } = useDepositLimit()
  const withdrawals = useWithdrawLimit()
  const { money } = useWalletMoney()
  const limits = withdrawals.data
  // A missing or negative amount becomes zero, so -5 is shown like 0. Callers must therefore check
  // first that the data has loaded, or an unknown limit would look like one that is used up.
  const dollars = (amount: number | undefined) => formatMoney(Math.max(0, amount ?? 0))

  // A dash means that the data isn't there yet, and a zero amount that nothing is left. Retrying
  // refetches both queries, even if only one failed. The weekly row counts upwards, as in "1 of 3
  // used", while the deposit rows show what is left.
  return (
    <VStack gap="lg">
      <ViewHeading title="Limits" />
      <Text color="textSecondary">
        These are set by Quorvex from your account history. You can't change them here — to limit
        yourself, set a spending limit or pause an account.
      </Text>
      {(isLoadingError || withdrawals.isLoadingError) && (
        <LoadingErrorCard
          message="Couldn't load all of your limits."
          onRetry={() => Promise.all([refetch(), withdrawals.refetch()])}
        />
      )}
      <Card title="Deposits · resets through the day" gap="xs">
        {RAILS_WITH_OWN_LIMIT.map(rail => (
          <KeyValueRow
            key={rail}
            label={methodOf({ account_type: rail })?.shortLabel ?? rail}
            value={
              deposits
                ? `${dollars(railRemaining(deposits, rail))} of ${dollars(railCap(deposits, rail))} left`
                : '—'
            }
          />
        ))}
        <KeyValueRow label="Minimum deposit" value={`$${MIN_DEPOSIT}`} />
      </Card>
      <Card title="Instant limit" gap="xs">
        <KeyValueRow
          label="Available now"
          value={
            deposits
              ? `${dollars(deposits.instant_available)} of ${dollars(deposits.instant_limit)}`
              : '—'
          }
        />
        <Text variant="caption" color="textSecondary">
          How much clearing money you can trade with at once.
        </Text>
      </Card>
      <Card title="Withdrawals" gap="xs">
        <KeyValueRow label="Withdrawable now" value={money ? dollars(money.withdrawable) : '—'} />
        <KeyValueRow label="Daily" value={limits ? dollars(limits.ach_daily_limit) : '—'} />
        <KeyValueRow
          label="Per week"
          value={
            limits
              ? `${limits.week_withdraw_count ?? 0} of ${limits.withdraws_per_week ?? 0} used`
              : '—'
          }
        />
        <KeyValueRow label="Minimum" value={`$${MIN_WITHDRAWAL}`} />
      </Card>
    </VStack>
  )
}
