import { getOrderActivity } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { errorMessage } from '@quorvex/frame/queries'

/** An order and its story. Whatever changes the books marks it stale, so an open page follows. */
export function useOrderActivity(orderId: string) {
  return useAccountQuery({
    queryKey: ['orderActivity', orderId],
    queryFn: () => getOrderActivity(orderId),
    enabled: orderId !== '',
    staleTime: 10_000,
    retry: (failures, error) => failures < 2 && !isNotFound(error),
  })
}

/** Asking again doesn't help then: the order is another player's, or there never was one. */
export function isNotFound(error: Error | null): boolean {
  return /not found/i.test(errorMessage(error, ''))
}
