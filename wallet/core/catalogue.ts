import { type CatalogItem, WalletApi } from '@quorvex/api'
import { useQuery } from '@tanstack/react-query'

/** Identifiers of the two catalogue items that transfers are orders for: money in and money out. */
export type TransferItem = 'deposit' | 'instant_withdraw'

const itemRequests = new Map<TransferItem, Promise<CatalogItem>>()

/**
 * Fetches the catalogue item that a transfer's order must name. The item is cached until the app closes; a
 * failed request isn't.
 */
export function peekItem(identifier: TransferItem): Promise<CatalogItem> {
  const request = itemRequests.get(identifier) ?? fetchItem(identifier)
  itemRequests.set(identifier, request)
  request.catch(() => itemRequests.delete(identifier))
  return request
}

async function fetchItem(identifier: TransferItem): Promise<CatalogItem> {
  const { item } = await WalletApi.getItemByIdentifier(identifier)
  if (!item) throw new Error('That kind of transfer is not available right now.')
  return item
}

export function useTransferItem(identifier: TransferItem, { enabled = true } = {}) {
  return useQuery({
    queryKey: ['catalogue', identifier],
    queryFn: () => peekItem(identifier),
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: Number.POSITIVE_INFINITY,
    enabled,
    // No toast when it fails: the forms show the error themselves.
    meta: { silent: true },
  })
}
