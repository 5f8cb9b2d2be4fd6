import type { Id, NotificationsV2Api } from '@quorvex/api'
import { usePush } from '@quorvex/frame/realtime'
import { useApi } from '@quorvex/frame/session'
import { toast } from '@quorvex/ui'
import { useQueryClient } from '@tanstack/react-query'
import { openNotification } from './openNotification'
import { useDeviceRegistration } from './push/useDeviceRegistration'
import { addToInbox } from './queries'

/** A push notification isn't shown if the same one arrived over the socket less than this long ago. */
const DUPLICATE_PUSH_MS = 5_000

/** When each notification arrived over the socket, by id. */
const arrivals = new Map<string, number>()

/** Whether the notification has just arrived over the socket, so that the player knows about it. */
export function wasSeenOnSocket(notificationId: Id): boolean {
  return Date.now() - (arrivals.get(String(notificationId)) ?? 0) < DUPLICATE_PUSH_MS
}

/** Adds new notifications to the inbox, and shows important ones in a toast. Used once, outside the pages. */
export function useNotificationsRealtime() {
  const queryClient = useQueryClient()
  const { authenticated } = useApi()
  useDeviceRegistration()

  usePush('notification', ({ data, unread_count }) => {
    if (!authenticated || !data?.notification_id) return
    arrivals.set(String(data.notification_id), Date.now())
    addToInbox(queryClient, data, typeof unread_count === 'number' ? unread_count : undefined)
    showInToast(data)
  })
}

/** Shows important notifications in a toast, except those about trades, which have toasts of their own. */
function showInToast(notification: NotificationsV2Api.InboxNotification) {
  const { title, body, category, importance, link } = notification
  if (category.startsWith('trading.')) return
  if (importance !== 'high' && importance !== 'critical') return
  const show = importance === 'critical' ? toast.warning : toast.info
  show(
    body ? `${title} · ${body}` : title,
    link ? { action: { label: 'View', onPress: () => openNotification(notification) } } : undefined,
  )
}
