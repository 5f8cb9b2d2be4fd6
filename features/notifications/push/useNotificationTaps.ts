import { push } from '@quorvex/platform/push'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { openNotification } from '../openNotification'
import { notificationKeys } from '../queries'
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
      void queryClient.invalidateQueries({ queryKey: notificationKeys.all })
      openNotification(
        { notification_id: String(notification_id), link: linkIn(link) },
        delivery_id ? String(delivery_id) : undefined,
      )
    })
  }, [queryClient])
}

/** A push carries its data as it was sent: anything but a path of the app leads nowhere. */
function linkIn(link: unknown) {
  if (typeof link !== 'object' || link === null || !('pathname' in link)) return undefined
  const { pathname, params } = link as { pathname: unknown; params?: Record<string, string> }
  return typeof pathname === 'string' && pathname.startsWith('/') ? { pathname, params } : undefined
}
