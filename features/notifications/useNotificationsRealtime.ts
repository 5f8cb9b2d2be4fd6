import type { Id, NotificationsV2Api } from '@quorvex/api'
import { usePush } from '@quorvex/frame/realtime'
import { useApi } from '@quorvex/frame/session'
import { toast } from '@quorvex/ui'
import { useQueryClient } from '@tanstack/react-query'
import { openNotification } from './openNotification'
import { useDeviceRegistration } from './push/useDeviceRegistration'
import { receive } from './queries'

/** A push that follows its socket frame within this time says nothing new. */
const SEEN_MS = 5_000

/** When each notification came. */
const arrivals = new Map<string, number>()

/** Whether the player has just been told of this inside the app. */
export function wasSeenOnSocket(notificationId: Id): boolean {
  return Date.now() - (arrivals.get(String(notificationId)) ?? 0) < SEEN_MS
}

/** Keeps the inbox live, and interrupts for what matters: mounted once, beside the screens. */
export function useNotificationsRealtime() {
  const queryClient = useQueryClient()
  const { authenticated } = useApi()
  useDeviceRegistration()

  usePush('notification', ({ data, unread_count }) => {
    if (!authenticated || !data?.notification_id) return
    arrivals.set(String(data.notification_id), Date.now())
    receive(queryClient, data, typeof unread_count === 'number' ? unread_count : undefined)
    announce(data)
  })
}

/** Trades tell their own outcome; anything else that is urgent shows at once. */
function announce(notification: NotificationsV2Api.InboxNotification) {
  const { title, body, category, importance, link } = notification
  if (category.startsWith('trading.')) return
  if (importance !== 'high' && importance !== 'critical') return
  const show = importance === 'critical' ? toast.warning : toast.info
  show(
    body ? `${title} · ${body}` : title,
    link ? { action: { label: 'View', onPress: () => openNotification(notification) } } : undefined,
  )
}
