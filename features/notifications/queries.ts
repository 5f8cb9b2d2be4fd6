/*
 * Reads the inbox, unread count, preferences and devices of the player, and keeps the cached
 * copies in step with what the player changes. Marking as read and archiving edit the cached lists
 * at once, and the count in the response then replaces the cached one. Notifications that arrive
 * over the socket enter the same lists through `addToInbox`. Reads and edits find each other by
 * the keys in `notificationKeys`.
 */
import { type Id, NotificationsV2Api } from '@quorvex/api'
import { patchQueries, patchQuery } from '@quorvex/frame/freshness'
import { PREFERENCES_KEY, useAccountPages, useAccountQuery } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/writes'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import {
  countUnread,
  type InboxPages,
  type InboxSelection,
  withArrival,
  withoutRows,
  withRowsRead,
} from './inboxCache'

const PAGE_LENGTH = 30

const notificationKeys = {
  inboxes: ['notificationsV2', 'inbox'] as const,
  // Without arguments, the key ends in 'all' and 'any', so the unfiltered list has an entry of its
  // own. Each key starts with `inboxes`, so that edits can reach all cached lists by this prefix.
  inbox: (category?: string, unreadOnly = false) =>
    [...notificationKeys.inboxes, category ?? 'all', unreadOnly ? 'unread' : 'any'] as const,
  unread: ['notificationsV2', 'unread'] as const,
  preferences: PREFERENCES_KEY,
  devices: ['notificationsV2', 'devices'] as const,
}

type InboxFilter = { category?: string; unreadOnly?: boolean }

export function useInbox({ category, unreadOnly }: InboxFilter = {}) {
  return useAccountPages({
    queryKey: notificationKeys.inbox(category, unreadOnly),
    fetchPage: cursor =>
      NotificationsV2Api.getNotifications({ cursor, category, unreadOnly, limit: PAGE_LENGTH }),
    staleTime: 30_000,
  })
}

/**
 * Returns the whole query, as the badge on the app's icon must tell an unknown count from 0 and
 * also follows the time of the last update.
 */
export function useUnreadQuery() {
  return useAccountQuery({
    queryKey: notificationKeys.unread,
    queryFn: NotificationsV2Api.getUnreadCount,
    staleTime: 60_000,
    meta: { silent: true },
  })
}

/** The number of unread notifications. 0 while it's unknown. */
export function useUnreadCount(): number {
  return useUnreadQuery().data?.unread_count ?? 0
}

export function usePreferences() {
  return useAccountQuery({
    queryKey: notificationKeys.preferences,
    queryFn: NotificationsV2Api.getNotificationPreferences,
    staleTime: 300_000,
  })
}

export function useDevices() {
  return useAccountQuery({
    queryKey: notificationKeys.devices,
    queryFn: NotificationsV2Api.getDevices,
    staleTime: 60_000,
    meta: { silent: true },
  })
}

export function useMarkRead() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: (chosen: InboxSelection) => NotificationsV2Api.markNotificationsRead(chosen),
    onMutate: chosen => {
      // Count first, while the cached rows still show which ones were unread.
      const lists = queryClient.getQueriesData<InboxPages>({ queryKey: notificationKeys.inboxes })
      const newlyRead = countUnread(
        lists.map(([, list]) => list),
        chosen,
      )
      const now = new Date().toISOString()
      // An estimate until the response arrives: with 5 known and 2 newly read, it's 3. It stops at
      // 0, as the cached count may be unknown or lower than the number of unread rows.
      updateUnreadCount(queryClient, known =>
        'all' in chosen ? 0 : Math.max(0, (known ?? 0) - newlyRead),
      )
      editLists(queryClient, list => withRowsRead(list, chosen, now))
    },
    ...countFromResponse(queryClient),
    meta: { changes: 'inbox', errorTitle: 'Could not mark those as read' },
  })
}

export function useArchive() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: (ids: Id[]) => NotificationsV2Api.archiveNotifications(ids),
    itemOf: ids => ids,
    // Only the lists change at once. The unread count isn't estimated here and waits for the
    // response.
    onMutate: ids => editLists(queryClient, list => withoutRows(list, ids)),
    ...countFromResponse(queryClient),
    meta: { changes: 'inbox', success: 'Archived', errorTitle: 'Could not archive' },
  })
}

export function useUpdatePreferences() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: NotificationsV2Api.updateNotificationPreferences,
    itemOf: change =>
      'updates' in change
        ? change.updates.map(({ category, channel }) => [category, channel])
        : 'quiet hours',
    // The cached preferences change only when the service has answered, and its answer replaces
    // them whole.
    onSuccess: answer => patchQuery(queryClient, notificationKeys.preferences, () => answer),
    meta: {
      changes: 'preference',
      success: 'Saved',
      errorTitle: 'Could not save that setting',
    },
  })
}

/** Adds a notification that the service has pushed to all cached lists that include it. */
export function addToInbox(
  queryClient: QueryClient,
  arrived: NotificationsV2Api.InboxNotification,
  unread_count: number | undefined,
) {
  // Four keys are tried: for the category 'social', they end in 'all' or 'social', each with 'any'
  // and 'unread'.
  for (const category of [undefined, arrived.category]) {
    for (const unreadOnly of [false, true]) {
      patchQuery<InboxPages>(queryClient, notificationKeys.inbox(category, unreadOnly), list =>
        withArrival(list, arrived, unread_count),
      )
    }
  }
  // Without a number from the service, the cached count is left alone here.
  if (unread_count !== undefined) updateUnreadCount(queryClient, () => unread_count)
}

/** Replaces the estimated unread count with the one in the service's response. */
function countFromResponse(queryClient: QueryClient) {
  return {
    onSuccess: ({ unread_count }: NotificationsV2Api.UnreadCount) =>
      updateUnreadCount(queryClient, () => unread_count),
  }
}

/**
 * `change` gets undefined when no count is known, so a caller that calculates with it needs a
 * fallback.
 */
function updateUnreadCount(
  queryClient: QueryClient,
  change: (known: number | undefined) => number | undefined,
) {
  patchQuery<NotificationsV2Api.UnreadCount>(
    queryClient,
    notificationKeys.unread,
    ({ unread_count }) => ({ unread_count: change(unread_count) }),
    {},
  )
}

function editLists(queryClient: QueryClient, edit: (list: InboxPages) => InboxPages) {
  patchQueries(queryClient, notificationKeys.inboxes, edit)
}
