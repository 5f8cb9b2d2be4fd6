/*
 * Lays out the wallet's home from independent queries for accounts, balances and activity. It
 * builds the balance, buttons, recent orders and details once, then arranges them in one or two
 * columns depending on the width. A wallet known to be empty gets a prompt for the first deposit
 * instead of the usual sections. Each section handles its own loading and failure, so one failed
 * query doesn't blank the page.
 */
import type { PaymentAccount } from '@quorvex/api'
import { RetryRow } from '@quorvex/frame'
import { useWalletAccounts } from '@quorvex/frame/player'
import { usePullToRefresh } from '@quorvex/frame/queries'
import {
  Button,
  Card,
  Chip,
  Divider,
  formatDate,
  Grid,
  HStack,
  Icon,
  KeyValueRow,
  MoneyText,
  Skeleton,
  spacing,
  Text,
  useBreakpoint,
  VStack,
} from '@quorvex/ui'
import { formatCurrency, useTransactions, useWallet, useWalletActivity } from '@quorvex/wallet/core'
import { Pressable, RefreshControl, ScrollView } from 'react-native'
import { paymentMethods } from '../rules/accounts'
import { MIN_DEPOSIT } from '../rules/amounts'
import { allDepositsClearAt } from '../rules/transferTimes'
import { flattenActivity } from './activityRows'
import { LimitsSummary } from './LimitsSummary'
import { PaymentMethods } from './PaymentMethods'
import { RecentActivity } from './RecentActivity'
import { MoneyOrDash, StatCard } from './StatCard'
import { useWalletMoney } from './useWalletMoney'

type WalletHomeProps = {
  onDeposit: () => void
  onWithdraw: () => void
  onAddAccount: () => void
  onOpenAccount: (account: PaymentAccount) => void
  onOpenActivity: () => void
  onOpenLimits: () => void
  onExplainClearing: () => void
}

/**
 * The narrowest window width that gets two columns: 1024 is wide, 1023 is not.
 */
const WIDE = 1024

export function WalletHome({
  onDeposit,
  onWithdraw,
  onAddAccount,
  onOpenAccount,
  onOpenActivity,
  onOpenLimits,
  onExplainClearing,
}: WalletHomeProps) {
  const refreshControl = usePullToRefresh(useWallet().refreshAll)
  const accounts = useWalletAccounts()
  const walletMoney = useWalletMoney()
  const activity = useWalletActivity()
  const isWide = useBreakpoint().width >= WIDE

  // Stays undefined until the accounts have loaded. `PaymentMethods` and `isNewWallet` both rely
  // on telling that apart from an empty list.
  const methods = accounts.data && paymentMethods(accounts.data)
  const rows = flattenActivity(activity.data?.pages)

  // Each condition needs loaded data: an undefined list or balance doesn't equal 0, and the
  // activity must have succeeded. The usual layout therefore appears while anything is loading or
  // has failed, and a player with money isn't shown the first deposit prompt because of a failed
  // request.
  const isNewWallet =
    methods?.length === 0 &&
    activity.isSuccess &&
    rows.length === 0 &&
    walletMoney.cash?.availableToTrade === 0

  const money = <Money {...walletMoney} isWide={isWide} onExplainClearing={onExplainClearing} />
  const actions = (
    <HStack style={{ maxWidth: isWide ? 420 : undefined }}>
      <Button title="Deposit" variant="money" onPress={onDeposit} style={{ flex: 1 }} />
      <Button title="Withdraw" variant="secondary" onPress={onWithdraw} style={{ flex: 1 }} />
    </HStack>
  )
  // `onRetry` is set whenever there is no data, including during the first load. That is harmless
  // because `isLoading` takes precedence in `RecentActivity`. If a later refetch fails, the
  // existing data keeps the rows visible.
  const recent = (
    <RecentActivity
      rows={rows}
      isLoading={!activity.isFetched}
      onRetry={activity.data ? undefined : activity.refetch}
      isWide={isWide}
      onSeeAll={onOpenActivity}
    />
  )
  // `isFetched` is also true after a successful load, but then `methods` is defined and the flag
  // has no effect. Together with missing methods it means that the load has failed.
  const details = (
    <>
      <PaymentMethods
        methods={methods}
        hasFailed={accounts.isFetched}
        onRetry={() => void accounts.refetch()}
        onAdd={onAddAccount}
        onOpen={onOpenAccount}
      />
      <LimitsSummary onOpen={onOpenLimits} />
    </>
  )

  return (
    <ScrollView
      refreshControl={<RefreshControl {...refreshControl} />}
      contentContainerStyle={{ padding: 16, paddingBottom: 48 }}
    >
      {isNewWallet ? (
        <VStack gap="xl">
          {money}
          <FirstDeposit onDeposit={onDeposit} onAddAccount={onAddAccount} />
        </VStack>
      ) : isWide ? (
        <HStack gap="xl" align="flex-start">
          <VStack gap="xl" flex={1}>
            {money}
            {actions}
            {recent}
          </VStack>
          <VStack gap="xl" style={{ width: 340 }}>
            {details}
          </VStack>
        </HStack>
      ) : (
        <VStack gap="xl">
          {money}
          {actions}
          {recent}
          {details}
        </VStack>
      )}
    </ScrollView>
  )
}

type MoneyProps = ReturnType<typeof useWalletMoney> & {
  isWide: boolean
  onExplainClearing: () => void
}

/**
 * Shows the balances, as separate cards when wide and as one card when narrow. `cash` and `money`
 * can be missing independently, so the tradable amount may appear before the withdrawable one.
 */
function Money({ isWide, onExplainClearing, ...walletMoney }: MoneyProps) {
  const { cash, money, depositLimit, hasFailed, refetch } = walletMoney
  // Worked out on each render, but shown only in the clearing label, which exists when
  // `hasClearing` is true.
  const clears = allDepositsClearAt(useTransactions().transactions, depositLimit)
  // Undefined without a positive promo balance, which leaves out the chip in both layouts.
  const promo = cash && cash.promo > 0 ? formatCurrency(cash.promo) : undefined
  const clearing = money?.hasClearing && {
    label: `Clearing · by ${formatDate(clears, 'date')}`,
    amount: money.clearing,
  }
  // Names the more basic gap. If `cash` is there, the message is about the withdrawable amount;
  // without it, the whole balance is reported as missing.
  const missing = cash ? 'what you can withdraw' : 'your balance'
  const loadingError = hasFailed && (
    <RetryRow message={`Couldn't load ${missing}.`} onRetry={refetch} />
  )

  // The cards show placeholders until their value arrives or loading fails, and a dash after a
  // failure. In the narrow layout the withdrawable row has no placeholder and shows a dash in both
  // cases.
  if (isWide) {
    return (
      <VStack>
        {loadingError}
        <Grid min={260}>
          <StatCard
            label="Available to trade"
            amount={cash?.availableToTrade}
            loading={!cash && !hasFailed}
            big
            chip={promo && `${promo} promo`}
          />
          <StatCard
            label="Withdrawable"
            amount={money?.withdrawable}
            loading={!money && !hasFailed}
          />
          {clearing && <StatCard {...clearing} onPress={onExplainClearing} />}
        </Grid>
      </VStack>
    )
  }
  return (
    <Card gap="sm">
      <Text variant="caption" color="textSecondary">
        Available to trade
      </Text>
      {!cash && !hasFailed ? (
        <Skeleton.Box width={160} height={38} />
      ) : (
        <MoneyOrDash amount={cash?.availableToTrade} size="numLg" testID="available-to-trade" />
      )}
      {promo && (
        <Chip
          size="sm"
          label={`${promo} promo bucks`}
          style={{ alignSelf: 'flex-start', marginBottom: spacing.sm }}
        />
      )}
      {loadingError}
      <Divider />
      <KeyValueRow label="Withdrawable" value={<MoneyOrDash amount={money?.withdrawable} />} />
      {clearing && (
        <Pressable role="button" onPress={onExplainClearing}>
          <KeyValueRow
            label={clearing.label}
            value={
              <HStack gap="xs">
                <MoneyText amount={clearing.amount} />
                <Icon name="chevron-right" size={16} color="textTertiary" />
              </HStack>
            }
          />
        </Pressable>
      )}
    </Card>
  )
}

type FirstDepositProps = Pick<WalletHomeProps, 'onDeposit' | 'onAddAccount'>

/**
 * Replaces the usual deposit and withdraw buttons in a new wallet, so withdrawing isn't offered
 * there. Adding a payment method is offered here because the section with that link is left out
 * too.
 */
function FirstDeposit({ onDeposit, onAddAccount }: FirstDepositProps) {
  return (
    <Card gap="md" title="Make your first deposit">
      <Text color="textSecondary">
        {`Connect a bank to deposit and withdraw, or add a card to deposit. The minimum deposit is $${MIN_DEPOSIT}.`}
      </Text>
      <Button title="Add funds" variant="money" fullWidth onPress={onDeposit} />
      <Button title="Add a payment method" variant="secondary" fullWidth onPress={onAddAccount} />
    </Card>
  )
}
