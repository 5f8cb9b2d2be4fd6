import { getOrderActivity } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { RECORD_QUERY_OPTIONS } from '@quorvex/frame/queries'

/** An order and its story. */
export function useOrderActivity(orderId: string) {
  return useAccountQuery({
    queryKey: ['orderActivity', orderId],
    queryFn: () => getOrderActivity(orderId),
    enabled: orderId !== '',
    ...RECORD_QUERY_OPTIONS,
  })
}
