import { NotificationsV2Api } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'

/** How many notifications wait in the inbox; 0 while unknown. */
export function useUnreadCount(): number {
  const { data } = useAccountQuery({
    queryKey: ['notificationsV2', 'unread'],
    queryFn: NotificationsV2Api.getUnreadCount,
    staleTime: 60_000,
    meta: { silent: true },
  })
  return data?.unread_count ?? 0
}
