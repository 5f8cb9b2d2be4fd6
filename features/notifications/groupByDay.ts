/*
 * Splits a list of notifications into consecutive runs with the same day label.
 */
import type { NotificationsV2Api } from '@quorvex/api'
import { dayLabel } from '@quorvex/frame/dates'
import { serviceTime } from '@quorvex/platform/serviceTime'

export type DayGroup = {
  label: string
  notifications: NotificationsV2Api.InboxNotification[]
  unreadCount: number
}

/** Keeps the order of the list and starts a new group wherever the day changes. */
export function groupByDay(
  rows: NotificationsV2Api.InboxNotification[],
  now = serviceTime(),
): DayGroup[] {
  const groups: DayGroup[] = []
  for (const row of rows) {
    const label = dayLabel(row.created_at, now)
    let group = groups.at(-1)
    // Only the last group is compared, so rows need to be in order of time: labels A, B, A would
    // give three groups. With no group yet, the label is undefined and the first group starts.
    if (group?.label !== label) {
      group = { label, notifications: [], unreadCount: 0 }
      groups.push(group)
    }
    group.notifications.push(row)
    if (row.state === 'unread') group.unreadCount += 1
  }
  return groups
}
