import { getOrderActivity } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { RECORD_QUERY_OPTIONS } from '@quorvex/frame/queries'

/** An order and its story. Whatever changes the books marks it stale, so an open page follows. */
export function useOrderActivity(orderId: string) {
  return useAccountQuery({
    queryKey: ['orderActivity', orderId],
    queryFn: () => getOrderActivity(orderId),
    enabled: orderId !== '',
    ...RECORD_QUERY_OPTIONS,
  })
}
