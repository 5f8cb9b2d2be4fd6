/*
 * Puts together the page of one payment method from three reads: its spending limit, its pause and
 * its recent transactions. Active restraints appear as banners above the actions, and the actions
 * wait until both restraint reads have settled. The handlers come from the parent and pass through
 * to AccountActions unchanged, while the error of the last action comes back as a prop and is
 * shown below the buttons.
 */
import type { PaymentAccount, PaymentTransaction } from '@quorvex/api'
import { LoadingErrorCard } from '@quorvex/frame'
import { Announced } from '@quorvex/platform/Announced'
import {
  Card,
  Divider,
  formatDate,
  HStack,
  Skeleton,
  Text,
  usePressCover,
  useTheme,
  VStack,
} from '@quorvex/ui'
import {
  formatCurrency,
  formatTransactionStatus,
  getAccountDisplayLabel,
  methodOf,
  useTransactions,
} from '@quorvex/wallet/core'
import { getAccountTypeIcon, StarIcon } from '@quorvex/wallet/kit'
import { Fragment } from 'react'
import { View } from 'react-native'
import { ViewHeading } from '../../ViewHeading'
import { IconCircle } from '../IconCircle'
import { usePause, useSpendingLimit } from '../restraints/queries'
import { AccountActions, type AccountOperations } from './AccountActions'
import { BillingAddress } from './BillingAddress'
import { DepositAddress } from './DepositAddress'
import { PauseBanner, SpendingLimitBanner } from './RestraintBanners'

/**
 * The handlers are optional: leaving one out removes its button from the page.
 */
type AccountDetailProps = AccountOperations & {
  account: PaymentAccount
  /** The error message of the last action. */
  error?: string
}

/** The page of one payment method, with its limits, the available actions and its latest transactions. */
export function AccountDetail({ account, error, ...operations }: AccountDetailProps) {
  // Both reads are tied to this account's id, while the transactions are read for the whole wallet
  // and then filtered by it.
  const { account_id, crypto_detail } = account
  const limit = useSpendingLimit(account_id)
  const pause = usePause(account_id)
  const history = useTransactions()
  const recent = history.getRecentByAccountId(account_id)
  // After a failure the page stays usable. The read that failed has undefined data, so
  // AccountActions hides that tile and still offers the others.
  const hasFailed = limit.isLoadingError || pause.isLoadingError
  // The stack reports its layout changes to cover, and pressCover is rendered as the last child so
  // that it lies above the buttons.
  const { cover, pressCover } = usePressCover()

  return (
    // Without the banner of a spending limit, the buttons move up, and “Remove” deletes the account at once.
    <VStack gap="md" paddingY="lg" onLayout={cover}>
      <AccountHeader account={account} />
      {crypto_detail?.deposit_address && <DepositAddress {...crypto_detail} />}
      {methodOf(account)?.needsAddress !== false && <BillingAddress account={account} />}
      {hasFailed && (
        <LoadingErrorCard
          message="Couldn't load the limits of this account."
          onRetry={() => Promise.all([limit.refetch(), pause.refetch()])}
        />
      )}
      {limit.data?.status === 'active' && <SpendingLimitBanner limit={limit.data} />}
      {pause.data?.status === 'active' && <PauseBanner pause={pause.data} />}
      {limit.isPending || pause.isPending ? (
        // Wait for both: a banner that appears later would move the buttons just as the player presses one.
        <Skeleton.Box height={88} />
      ) : (
        <AccountActions
          account={account}
          limit={limit.data}
          pause={pause.data}
          recent={recent}
          {...operations}
        />
      )}
      {error && (
        <Announced urgent>
          <Text color="negative">{error}</Text>
        </Announced>
      )}
      {recent.length > 0 && <RecentTransactions recent={recent} />}
      {pressCover}
    </VStack>
  )
}

/**
 * The values are names of theme colours, not colours themselves. Text takes such a name directly,
 * but Dot needs it looked up in the theme.
 */
const STATUS_COLORS = { active: 'positive', verify: 'warning' } as const

function AccountHeader({ account }: { account: PaymentAccount }) {
  const { colors } = useTheme().theme
  const { account_type, ach_detail, default_account, status } = account
  // A status without an entry is shown in grey: “verify” gives “warning”, while “closed”, for
  // instance, would give “textSecondary”. The test with “in” is what makes the cast hold.
  const statusColor =
    status in STATUS_COLORS ? STATUS_COLORS[status as keyof typeof STATUS_COLORS] : 'textSecondary'
  // The star conveys its meaning by shape alone, so its wrapper carries the label “Default” for
  // screen readers.
  return (
    <Card>
      <VStack align="center">
        <IconCircle size={56} color={colors.primary}>
          {getAccountTypeIcon(account_type, ach_detail?.ach_type, 28, colors.textInverse)}
        </IconCircle>
        <ViewHeading title={getAccountDisplayLabel(account)} align="center" />
        <HStack gap="sm">
          <Text variant="caption" color="textSecondary">
            {methodOf(account)?.title ?? 'Quorvex Wallet'}
          </Text>
          <Dot color={colors[statusColor]} />
          <Text variant="caption" color={statusColor}>
            {status}
          </Text>
          {default_account && (
            <View role="img" aria-label="Default">
              <StarIcon filled size={14} color={colors.warning} />
            </View>
          )}
        </HStack>
      </VStack>
    </Card>
  )
}

/**
 * The caller leaves this card out when there are no transactions, so it has no empty state of its
 * own.
 */
function RecentTransactions({ recent }: { recent: PaymentTransaction[] }) {
  // The divider comes before each row but the first, so none is left at the end. The status column
  // has a fixed width of 100, which keeps the amounts aligned however long the labels are.
  return (
    <Card title="Recent Transactions">
      {recent.map(({ transaction_id, create_datetime, amount, status }, index) => {
        // This colour goes to Dot as it is, without a look-up in the theme as in the header.
        const { label, color } = formatTransactionStatus(status)
        return (
          <Fragment key={transaction_id}>
            {index > 0 && <Divider />}
            <HStack paddingY="md">
              <Text color="textSecondary" style={{ flex: 1 }}>
                {formatDate(create_datetime, 'date')}
              </Text>
              <Text variant="num">{formatCurrency(amount)}</Text>
              {/* Only the dot is coloured, because text in these colours would be hard to read. */}
              <HStack gap="xs" justify="flex-end" style={{ width: 100 }}>
                <Dot color={color} />
                <Text variant="caption">{label}</Text>
              </HStack>
            </HStack>
          </Fragment>
        )
      })}
    </Card>
  )
}

/**
 * Expects a colour value that a style accepts, not the name of a theme colour. The radius of 4 is
 * half the width, which makes it round.
 */
function Dot({ color }: { color: string }) {
  return <View style={{ width: 8, height: 8, borderRadius: 4, backgroundColor: color }} />
}
