import { useApi } from '@quorvex/frame/session'
import { push } from '@quorvex/platform/push'
import { useEffect } from 'react'
import { useUnreadQuery } from '../queries'

const RETRY_DELAY_MS = 1_500

/** Shows the number of unread notifications on the app's icon. */
export function useAppBadgeSync() {
  const { ready, authenticated } = useApi()
  const { data, dataUpdatedAt } = useUnreadQuery()
  const count = authenticated ? data && (data.unread_count ?? 0) : ready ? 0 : undefined

  // biome-ignore lint/correctness/useExhaustiveDependencies: also runs after a fetch that returns the same count
  useEffect(() => {
    if (count === undefined) return
    let retry: ReturnType<typeof setTimeout>
    const set = () => push.setBadge(Math.max(0, count))
    set().catch(() => {
      retry = setTimeout(() => set().catch(() => undefined), RETRY_DELAY_MS)
    })
    return () => clearTimeout(retry)
  }, [count, dataUpdatedAt])
}
