import type { Id, NotificationsV2Api } from '@quorvex/api'
import type { InfiniteData } from '@tanstack/react-query'

type InboxNotification = NotificationsV2Api.InboxNotification

/** An inbox list in the query cache, with the pages loaded so far. */
export type InboxPages = InfiniteData<NotificationsV2Api.InboxPage>

/** The notifications that the player marks as read. */
export type InboxSelection = { ids: Id[] } | { all: true }

const isSelected = (chosen: InboxSelection, { notification_id }: InboxNotification) =>
  'all' in chosen || chosen.ids.map(String).includes(String(notification_id))

/** Counts how many of the chosen notifications are unread. One that is in several lists counts once. */
export function countUnread(lists: (InboxPages | undefined)[], chosen: InboxSelection): number {
  const unread = lists
    .flatMap(list => list?.pages ?? [])
    .flatMap(page => page.notifications ?? [])
    .filter(each => each.state === 'unread' && isSelected(chosen, each))
  return new Set(unread.map(each => String(each.notification_id))).size
}

export function withRowsRead(list: InboxPages, chosen: InboxSelection, now: string): InboxPages {
  return editRows(list, rows =>
    rows.map(each =>
      each.state === 'unread' && isSelected(chosen, each)
        ? { ...each, state: 'read', read_at: now }
        : each,
    ),
  )
}

export function withoutRows(list: InboxPages, ids: Id[]): InboxPages {
  return editRows(list, rows => rows.filter(each => !isSelected({ ids }, each)))
}

/** Puts a new notification at the top, and removes any earlier copy of it. */
export function withArrival(
  list: InboxPages,
  arrived: InboxNotification,
  unread_count: number | undefined,
): InboxPages {
  const rest = withoutRows(list, [arrived.notification_id])
  return {
    ...rest,
    pages: rest.pages.map((page, index) =>
      index > 0
        ? page
        : {
            ...page,
            notifications: [arrived, ...(page.notifications ?? [])],
            unread_count: unread_count ?? page.unread_count,
          },
    ),
  }
}

function editRows(list: InboxPages, edit: (rows: InboxNotification[]) => InboxNotification[]) {
  return {
    ...list,
    pages: list.pages.map(page => ({ ...page, notifications: edit(page.notifications ?? []) })),
  }
}
