/*
 * Shows the latest few wallet orders on the home page, as a table on wide screens and as cards on
 * narrow ones. The rows, the loading state and the retry callback come from the parent, and
 * nothing is fetched here. The full list is reached through "See all".
 */
import { RetryRow } from '@quorvex/frame'
import {
  Button,
  Card,
  formatDate,
  HStack,
  MoneyText,
  SectionHeader,
  Skeleton,
  Table,
  type TableColumn,
  Text,
  VStack,
} from '@quorvex/ui'
import type { WalletActivityRow } from './activityRows'
import { homeStatus } from './statusLabels'

/**
 * Used for the wide layout. The description takes the width that the three fixed columns leave
 * over, and is cut after two lines.
 */
const COLUMNS: TableColumn<WalletActivityRow>[] = [
  {
    key: 'date',
    label: 'Date',
    width: 110,
    render: row => <Text variant="caption">{formatDate(row.create_datetime, 'date')}</Text>,
  },
  {
    key: 'description',
    label: 'Description',
    flex: 2,
    render: row => <Text numberOfLines={2}>{row.description}</Text>,
  },
  {
    key: 'status',
    label: 'Status',
    width: 120,
    render: row => <Text variant="caption">{homeStatus(row)}</Text>,
  },
  {
    key: 'amount',
    label: 'Amount',
    width: 120,
    align: 'right',
    render: row => <MoneyText amount={row.total_amount} />,
  },
]

/** Number of rows on narrow screens. */
const MAX_NARROW_ROWS = 4

type RecentActivityProps = {
  rows: WalletActivityRow[]
  /**
   * Checked before `onRetry`, so a retry callback that is already set during the first load
   * doesn't show the error row.
   */
  isLoading: boolean
  /** Set if loading has failed. */
  onRetry: (() => unknown) | undefined
  isWide: boolean
  onSeeAll: () => void
}

export function RecentActivity({
  rows,
  isLoading,
  onRetry,
  isWide,
  onSeeAll,
}: RecentActivityProps) {
  // Becomes `false` without rows, so the header has no link while loading, after a failed load or
  // in an empty wallet.
  const seeAll = rows.length > 0 && <Button title="See all" variant="link" onPress={onSeeAll} />
  return (
    <VStack>
      <SectionHeader title="Recent" right={seeAll} />
      {isLoading ? (
        <Skeleton.List count={3} height={58} />
      ) : onRetry ? (
        <RetryRow message="Couldn't load your activity." onRetry={onRetry} />
      ) : rows.length === 0 ? (
        <Text color="textSecondary">
          No activity yet. Deposits, withdrawals and trade settlements show here.
        </Text>
      ) : isWide ? (
        <Table
          columns={COLUMNS}
          rows={rows.slice(0, 8)}
          keyExtractor={row => row.item_order_id}
          renderCard={row => <ActivityCard row={row} />}
        />
      ) : (
        rows
          .slice(0, MAX_NARROW_ROWS)
          .map(row => <ActivityCard key={row.item_order_id} row={row} />)
      )}
    </VStack>
  )
}

/**
 * Holds the same four values as the table's columns. It serves as the row on narrow screens and is
 * also handed to the table as `renderCard`.
 */
function ActivityCard({ row }: { row: WalletActivityRow }) {
  return (
    <Card padding="md">
      <HStack justify="space-between">
        <VStack gap="xs" flex={1}>
          <Text variant="bodyMedium">{row.description}</Text>
          <Text variant="caption" color="textSecondary">
            {`${formatDate(row.create_datetime, 'date')} · ${homeStatus(row)}`}
          </Text>
        </VStack>
        <MoneyText amount={row.total_amount} size="numSm" />
      </HStack>
    </Card>
  )
}
