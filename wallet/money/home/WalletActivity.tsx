/*
 * Shows the wallet's full activity, loaded page by page. A failed first load, a load in progress
 * and an empty history each return early, so the table is reached with at least one row. Pages
 * fetched later extend the same list through `flattenActivity`.
 */
import {
  Badge,
  Button,
  Card,
  DateText,
  EmptyState,
  HStack,
  MoneyText,
  Skeleton,
  Table,
  type TableColumn,
  Text,
  VStack,
} from '@quorvex/ui'
import { useWalletActivity } from '@quorvex/wallet/core'
import { flattenActivity, type WalletActivityRow } from './activityRows'
import { activityStatus } from './statusLabels'

const COLUMNS: TableColumn<WalletActivityRow>[] = [
  {
    key: 'date',
    label: 'Date',
    width: 120,
    render: row => <DateText value={row.create_datetime} format="date" />,
  },
  {
    key: 'description',
    label: 'Description',
    flex: 2,
    render: row => <Text numberOfLines={3}>{row.description}</Text>,
  },
  {
    key: 'amount',
    label: 'Amount',
    width: 120,
    align: 'right',
    render: row => <MoneyText amount={row.total_amount} />,
  },
  {
    key: 'status',
    label: 'Status',
    width: 120,
    render: row => <Badge {...activityStatus(row.status)} />,
  },
]

/** All orders of the player's wallet, newest first. */
export function WalletActivity() {
  const activity = useWalletActivity()
  // True only if the first load failed. An error while refetching or loading a further page keeps
  // the rows that are already there, so the list isn't replaced by this message.
  if (activity.isLoadingError) {
    return (
      <EmptyState
        tone="error"
        title="Couldn't load your activity"
        actionLabel="Try again"
        onAction={() => void activity.refetch()}
      />
    )
  }
  if (activity.isPending) return <Skeleton.List count={6} height={48} />

  // With the failed and pending states handled above, `data` is defined here. Moving this line up
  // would lose that guarantee.
  const rows = flattenActivity(activity.data.pages)
  if (rows.length === 0) {
    return (
      <Text color="textSecondary">
        No wallet activity yet. Deposits and withdrawals show up here once you make one.
      </Text>
    )
  }
  return (
    <VStack>
      <Table
        columns={COLUMNS}
        rows={rows}
        keyExtractor={row => row.item_order_id}
        renderCard={row => <ActivityRowCard row={row} />}
        // The player has asked for each of these pages, so the table must not hide any rows.
        initialRows={rows.length}
      />
      {activity.hasNextPage && (
        <Button
          title={activity.isFetchingNextPage ? 'Loading…' : 'Load more'}
          variant="secondary"
          loading={activity.isFetchingNextPage}
          onPress={() => void activity.fetchNextPage({ cancelRefetch: false })}
        />
      )}
    </VStack>
  )
}

/**
 * The compact form of a table row, with the same status badge and date format as the columns. With
 * `cancelRefetch: false`, pressing "Load more" during a running fetch doesn't cancel that fetch.
 */
function ActivityRowCard({ row }: { row: WalletActivityRow }) {
  return (
    <Card padding="md">
      <HStack justify="space-between">
        <VStack gap="xs" flex={1}>
          <Text variant="bodyMedium">{row.description}</Text>
          <DateText value={row.create_datetime} format="date" />
        </VStack>
        <VStack gap="xs" align="flex-end">
          <MoneyText amount={row.total_amount} size="numSm" />
          <Badge {...activityStatus(row.status)} />
        </VStack>
      </HStack>
    </Card>
  )
}
