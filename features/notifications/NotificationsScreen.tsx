/*
 * Shows the player's inbox as a grid grouped by day, with filters, archiving of several rows at
 * once and loading of further pages on scroll. The chosen filter becomes the request of useInbox,
 * whose pages are flattened, cleared of duplicates and split by groupByDay into one flat array in
 * which a heading precedes the rows of its day. Pressing a row marks it as read and opens its
 * link, while toggling rows fills a selection that swaps the header's actions for Cancel and
 * Archive. Only the filter and the selection are local state: the rows and the unread count come
 * from the queries.
 */
import type { Id, NotificationsV2Api } from '@quorvex/api'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { PauseWhenCovered, RetryRow, SubpageHeader, useInnerPage } from '@quorvex/frame'
import { usePullToRefresh } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { announce } from '@quorvex/platform/announce'
import {
  Badge,
  Button,
  Chip,
  EmptyState,
  HScroller,
  HStack,
  LongGrid,
  SectionHeader,
  Skeleton,
  spacing,
  Text,
  useBreakpoint,
  VStack,
} from '@quorvex/ui'
import { useState } from 'react'
import { type DayGroup, groupByDay } from './groupByDay'
import { NotificationRow } from './NotificationRow'
import { openNotification } from './openNotification'
import { PushPermissionCard } from './push/PushPermissionCard'
import { useArchive, useInbox, useMarkRead, useUnreadQuery } from './queries'

/**
 * Each filter string is passed to useInbox unchanged as the category. The values 'all' and
 * 'unread' can't be used here, because the screen gives them a meaning of their own.
 */
const CATEGORIES = [
  { filter: 'trading.fills', label: 'Fills' },
  { filter: 'trading.settlement', label: 'Settled' },
  { filter: 'contests.results', label: 'Contests' },
  { filter: 'account.money', label: 'Wallet' },
  { filter: 'social.messages', label: 'Groups' },
]

/** A non-breaking space, which keeps the height of the subtitle while the count is loading. */
const EMPTY_LINE = '\u00a0'

/** Only lists longer than this end with "That is everything". */
const MAX_ROWS_WITHOUT_END = 12

export function NotificationsScreen() {
  // Holds 'all', 'unread' or one filter from CATEGORIES. Only one applies at a time, so the unread
  // filter spans all categories.
  const [filter, setFilter] = useState('all')
  // IDs are kept as strings, because a Set would treat 7 and '7' as two different entries.
  const [selection, setSelection] = useState<ReadonlySet<string>>(new Set())
  const paddingBottom = useScrollBottomPadding()
  const { isMobile } = useBreakpoint()
  // For 'trading.fills' this asks for that category, read or unread. For 'unread' it asks for no
  // category, with unreadOnly set.
  const inbox = useInbox({
    category: filter === 'all' || filter === 'unread' ? undefined : filter,
    unreadOnly: filter === 'unread',
  })
  const { ready } = useApi()
  // Counts as loading until the session is ready too, so that the placeholder doesn't claim an
  // empty inbox before then.
  const isLoading = inbox.isLoading || !ready
  const refresh = usePullToRefresh(inbox.refetch)
  const { hasNextPage, isFetchingNextPage, isFetchNextPageError, fetchNextPage } = inbox
  const { data: count } = useUnreadQuery()
  const markRead = useMarkRead()
  const archive = useArchive()

  const pages = inbox.data?.pages ?? []
  const rows = withoutDuplicates(pages.flatMap(page => page.notifications ?? []))
  // The count query takes precedence, and the count in the first page stands in until there is
  // one. A count of 0 is a real answer that `??` keeps, so undefined means that neither source has
  // answered.
  const knownCount = count?.unread_count ?? pages[0]?.unread_count
  const unread = knownCount ?? 0
  const allReadText = knownCount === undefined && isLoading ? EMPTY_LINE : 'You are all caught up'
  // Don't say "You are all caught up" when the list couldn't be loaded.
  const allReadSubtitle = inbox.isLoadingError ? undefined : allReadText
  // Selecting isn't a state of its own: it begins with the first selected row and ends when the
  // last one is deselected.
  const isSelecting = selection.size > 0
  useInnerPage(isSelecting, () => setSelection(new Set()))
  // Opening a single row uses the same mutation with { ids: [...] }. Checking the variables keeps
  // the button from showing a spinner for that.
  const isMarkingAll =
    markRead.isPending && markRead.variables !== undefined && 'all' in markRead.variables

  const toggle = (id: Id) => {
    // React compares state by identity, so a changed copy is stored instead of editing the current
    // set.
    const next = new Set(selection)
    // Set.delete returns whether the ID was there, so this line covers both directions: from {5},
    // toggling 5 gives an empty set and toggling 6 gives {5, 6}.
    if (!next.delete(String(id))) next.add(String(id))
    setSelection(next)
    // Screen readers don't notice that the rows have become selectable, so announce the selection.
    announce(`${next.size} selected`)
  }
  const open = (notification: NotificationsV2Api.InboxNotification) => {
    // Rows that are already read need no request. The mutation isn't awaited, so the page opens
    // without waiting for the service.
    if (notification.state === 'unread') markRead.mutate({ ids: [notification.notification_id] })
    openNotification(notification)
  }

  const header = (
    <VStack gap="lg">
      <SubpageHeader
        title="Notifications"
        subtitle={unread > 0 ? `${unread} unread` : allReadSubtitle}
        home="/(tabs)/markets"
        style={{ paddingBottom: 0 }}
        actions={
          isSelecting ? (
            <HStack gap="sm">
              <Button
                size="sm"
                variant="secondary"
                title="Cancel"
                onPress={() => setSelection(new Set())}
              />
              <Button
                size="sm"
                variant="destructive"
                title={`Archive ${selection.size}`}
                onPress={() => {
                  // The mutation gets its own array of the IDs, and the selection is then cleared
                  // at once, without waiting for the service to answer.
                  archive.mutate([...selection])
                  setSelection(new Set())
                }}
              />
            </HStack>
          ) : (
            (unread > 0 || isMarkingAll) && (
              <Button
                size="sm"
                variant="save"
                title="Mark all read"
                loading={isMarkingAll}
                onPress={() => markRead.mutate({ all: true })}
              />
            )
          )
        }
        filters={
          <HScroller>
            {[
              { filter: 'all', label: 'All' },
              { filter: 'unread', label: unread > 0 ? `Unread · ${unread}` : 'Unread' },
              ...CATEGORIES,
            ].map(each => (
              <Chip
                key={each.filter}
                label={each.label}
                selected={each.filter === filter}
                onPress={() => setFilter(each.filter)}
              />
            ))}
          </HScroller>
        }
      />
      <PushPermissionCard />
    </VStack>
  )
  // The retry row gives way to the skeleton while another attempt runs. The end text needs both
  // the last page and enough rows: with 12 rows it is left out, with 13 it appears.
  const footer = (
    <VStack gap="lg" style={{ paddingTop: spacing.md }}>
      {isFetchingNextPage && <Skeleton.Box height={88} />}
      {isFetchNextPageError && !isFetchingNextPage && (
        <RetryRow message="Couldn't load more." onRetry={fetchNextPage} />
      )}
      {!hasNextPage && rows.length > MAX_ROWS_WITHOUT_END && (
        <Text variant="caption" color="textSecondary" align="center">
          That is everything
        </Text>
      )}
      {!isMobile && !isSelecting && rows.length > 0 && (
        <Text variant="caption" color="textSecondary">
          Long-press a notification to select and archive.
        </Text>
      )}
    </VStack>
  )
  // A day with two notifications becomes three entries: its heading and two rows. Day keys have a
  // prefix because the bare ID is already the key of a row. They use the day's last notification,
  // so a heading keeps its key when new notifications are added at the top of the day.
  return (
    <PauseWhenCovered>
      <LongGrid
        rows={groupByDay(rows).flatMap((day): Entry[] => [day, ...day.notifications])}
        keyOf={entry =>
          isDay(entry)
            ? `day ${entry.notifications.at(-1)?.notification_id}`
            : String(entry.notification_id)
        }
        isWide={isDay}
        renderRow={entry =>
          isDay(entry) ? (
            <DayHeader {...entry} />
          ) : (
            <NotificationRow
              notification={entry}
              selecting={isSelecting}
              selected={selection.has(String(entry.notification_id))}
              onToggleSelect={() => toggle(entry.notification_id)}
              onPress={() => open(entry)}
            />
          )
        }
        header={header}
        placeholder={
          isLoading ? (
            <VStack gap="md">
              <Skeleton.Text width={120} />
              <Skeleton.List count={3} height={88} />
            </VStack>
          ) : inbox.isLoadingError ? (
            <EmptyState title="Couldn't load your notifications" onRetry={inbox.refetch} />
          ) : (
            <NothingHere isFiltered={filter !== 'all'} />
          )
        }
        footer={footer}
        maxColumns={2}
        gap="sm"
        paddingBottom={paddingBottom}
        onEndReached={() => {
          // Without the check for a failure, reaching the end again would repeat the failed
          // request. The retry row in the footer takes over instead.
          const isLoadingOrFailed = isFetchingNextPage || isFetchNextPageError
          if (hasNextPage && !isLoadingOrFailed) void fetchNextPage()
        }}
        {...refresh}
      />
    </PauseWhenCovered>
  )
}

type Entry = DayGroup | NotificationsV2Api.InboxNotification

/**
 * Tells the two kinds of entry apart by a key that only groups have. If notifications gained a
 * field called "notifications", they would be drawn as headings.
 */
const isDay = (entry: Entry): entry is DayGroup => 'notifications' in entry

/**
 * The badge counts the unread rows loaded so far for this day, so it can grow when a further page
 * continues the day.
 */
function DayHeader({ label, unreadCount }: DayGroup) {
  return (
    <SectionHeader
      title={label}
      right={unreadCount > 0 && <Badge size="sm" tone="info" label={`${unreadCount} new`} />}
      style={{ paddingTop: spacing.sm }}
    />
  )
}

/**
 * A filter may hide notifications that do exist, so only the unfiltered inbox says that nothing
 * has arrived yet.
 */
function NothingHere({ isFiltered }: { isFiltered: boolean }) {
  return isFiltered ? (
    <EmptyState icon="bell" title="Nothing here" description="Try a different filter." />
  ) : (
    <EmptyState
      icon="bell"
      title="Nothing yet"
      description="When an order fills, a position settles or someone invites you to a contest, it lands here."
    />
  )
}

/**
 * Removes duplicates. When notifications arrive between two requests, the last rows
 * of one page come again on the next.
 */
function withoutDuplicates(rows: NotificationsV2Api.InboxNotification[]) {
  // A later entry replaces an earlier one with the same key in a Map, so reversing the rows makes
  // the first copy win. Rows A, B, B, C become A, B, C, with the order kept. The filter then
  // compares object identity, which lets through just the stored copy. The spread is needed
  // because reverse would otherwise change the caller's array.
  const byId = new Map([...rows].reverse().map(row => [String(row.notification_id), row]))
  return rows.filter(row => byId.get(String(row.notification_id)) === row)
}
