import { getOrderActivity } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { RECORD_QUERY_OPTIONS } from '@quorvex/frame/queries'

/** Whatever changes the books marks all under it stale. */
export const ACTIVITY_KEY = ['orderActivity']

/** An order and its story. An open page follows the books. */
export function useOrderActivity(orderId: string) {
  return useAccountQuery({
    queryKey: [...ACTIVITY_KEY, orderId],
    queryFn: () => getOrderActivity(orderId),
    enabled: orderId !== '',
    ...RECORD_QUERY_OPTIONS,
    meta: { pushedTo: 'player' },
  })
}
