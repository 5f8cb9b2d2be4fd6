import { invalidateAfterPush } from '@quorvex/frame/freshness'
import { push } from '@quorvex/platform/push'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { type Opened, openNotification } from '../openNotification'
import { wasSeenOnSocket } from '../useNotificationsRealtime'

/** Handles push notifications: which ones show while the app is open, and what a tap opens. */
export function useNotificationTaps() {
  const queryClient = useQueryClient()
  useEffect(() => {
    // Hide notifications that the app has already shown itself. On a device without push notifications
    // this fails, which does no harm.
    push
      .setForegroundFilter(({ notification_id: id }) => !id || !wasSeenOnSocket(String(id)))
      .catch(() => undefined)
    return push.onTap(({ notification_id, delivery_id, link }) => {
      if (!notification_id) return
      invalidateAfterPush(queryClient, 'openedNotification')
      openNotification(
        { notification_id: String(notification_id), link: link as Opened['link'] },
        delivery_id ? String(delivery_id) : undefined,
      )
    })
  }, [queryClient])
}
