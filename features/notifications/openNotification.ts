import { type Id, NotificationsV2Api } from '@quorvex/api'
import { type Href, router } from 'expo-router'

type Opened = {
  notification_id: Id
  link?: { pathname?: string; params?: Record<string, string> } | null
}

/** Leads where a notification points, and tells the service that it was worth a click. */
export function openNotification({ notification_id, link }: Opened, deliveryId?: Id) {
  try {
    if (link?.pathname) {
      router.push({ pathname: link.pathname, params: link.params ?? {} } as Href)
    }
  } finally {
    void NotificationsV2Api.recordNotificationClick(notification_id, deliveryId)
  }
}
