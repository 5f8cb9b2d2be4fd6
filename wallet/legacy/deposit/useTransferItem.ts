import { peekItem } from '@quorvex/wallet/money'
import { useQuery } from '@tanstack/react-query'

/** What a transfer is an order for. Without it there is nothing to prepare. */
export function useTransferItem(
  identifier: Parameters<typeof peekItem>[0],
  { enabled = true } = {},
) {
  return useQuery({
    queryKey: ['wallet', 'item', identifier],
    queryFn: () => peekItem(identifier),
    staleTime: Number.POSITIVE_INFINITY,
    enabled,
    // The form says so itself.
    meta: { silent: true },
  })
}
