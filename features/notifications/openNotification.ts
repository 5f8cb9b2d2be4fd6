import { type Id, NotificationsV2Api } from '@quorvex/api'
import { parseAppPath } from '@quorvex/frame'
import { closeOverlaysThen } from '@quorvex/ui'
import { type Href, router } from 'expo-router'

export type Opened = {
  notification_id: Id
  link?: { pathname?: unknown; params?: Record<string, string> } | null
}

/** Opens the page that a notification links to, and reports the click to the service. */
export function openNotification({ notification_id, link }: Opened, deliveryId?: Id) {
  const pathname = parseAppPath(link?.pathname)
  try {
    if (pathname) {
      closeOverlaysThen(() => router.push({ pathname, params: link?.params ?? {} } as Href))
    }
  } finally {
    void NotificationsV2Api.recordNotificationClick(notification_id, deliveryId)
  }
}
