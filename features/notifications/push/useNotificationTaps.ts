import { markTold } from '@quorvex/frame/freshness'
import { push } from '@quorvex/platform/push'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { type Opened, openNotification } from '../openNotification'
import { wasSeenOnSocket } from '../useNotificationsRealtime'

/** What a push does while the app is open, and where a tap on one leads. */
export function useNotificationTaps() {
  const queryClient = useQueryClient()
  useEffect(() => {
    // Without a push service there is nothing to decide.
    push
      .whileOpen(({ notification_id: id }) => !id || !wasSeenOnSocket(String(id)))
      .catch(() => undefined)
    return push.onTap(({ notification_id, delivery_id, link }) => {
      if (!notification_id) return
      markTold(queryClient, 'notification')
      openNotification(
        { notification_id: String(notification_id), link: link as Opened['link'] },
        delivery_id ? String(delivery_id) : undefined,
      )
    })
  }, [queryClient])
}
