/*
 * Tests the functions that edit cached inbox pages, with lists built from small rows and results
 * reduced to short strings of ID and state. Some IDs are numbers and others strings, because the
 * functions have to treat 1 and '1' as the same notification.
 */
import type { NotificationsV2Api } from '@quorvex/api'
import { countUnread, type InboxPages, withArrival, withoutRows, withRowsRead } from './inboxCache'

const row = (notification_id: string | number, state: 'unread' | 'read' = 'unread') =>
  ({
    notification_id,
    title: `No. ${notification_id}`,
    category: 'trading.fills',
    state,
    created_at: '2026-10-20T12:00:00Z',
  }) satisfies NotificationsV2Api.InboxNotification

const list = (...pages: ReturnType<typeof row>[][]): InboxPages => ({
  pages: pages.map(notifications => ({ notifications, unread_count: 9 })),
  pageParams: pages.map(() => undefined),
})

const shown = ({ pages }: InboxPages) =>
  pages.map(({ notifications }) =>
    notifications?.map(each => `${each.notification_id} ${each.state}`),
  )

test('an unread notification in two lists counts once, even if its ID is a number in one and a string in the other', () => {
  const lists = [list([row(1), row(2, 'read')], [row(3)]), list([row('1'), row('3')]), undefined]
  // Notification 1 is unread in both lists but counts once, and 2 is already read, which gives 1.
  // With all chosen, 1 and 3 count, which gives 2.
  expect(countUnread(lists, { ids: ['1', 2] })).toBe(1)
  expect(countUnread(lists, { all: true })).toBe(2)
})

test('only the chosen notifications that are unread are marked as read', () => {
  const marked = withRowsRead(list([row(1), row(2)], [row(3, 'read')]), { ids: [1, 3] }, 'now')
  expect(shown(marked)).toEqual([['1 read', '2 unread'], ['3 read']])
  expect(marked.pages[0]?.notifications?.[0]?.read_at).toBe('now')
  expect(marked.pages[1]?.notifications?.[0]?.read_at).toBeUndefined()
})

test('a notification that arrives again moves to the top of the first page', () => {
  const grown = withArrival(list([row(1), row(2)], [row(3)]), row('3'), 4)
  expect(shown(grown)).toEqual([['3 unread', '1 unread', '2 unread'], []])
  // The pushed count of 4 goes to the first page only. The second page keeps the 9 that list gave
  // it.
  expect(grown.pages.map(({ unread_count }) => unread_count)).toEqual([4, 9])
  expect(shown(withoutRows(grown, [1]))).toEqual([['3 unread', '2 unread'], []])
})
