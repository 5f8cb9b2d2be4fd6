import { peekItem } from '@quorvex/wallet/money'
import { useQuery } from '@tanstack/react-query'

/** What a deposit is an order for. Without it there is nothing to prepare. */
export function useDepositItem({ enabled = true } = {}) {
  return useQuery({
    queryKey: ['wallet', 'item', 'deposit'],
    queryFn: () => peekItem('deposit'),
    staleTime: Number.POSITIVE_INFINITY,
    enabled,
    // The form says so itself.
    meta: { silent: true },
  })
}
