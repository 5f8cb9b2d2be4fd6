import { type CatalogItem, WalletApi } from '@quorvex/api'
import { useQuery } from '@tanstack/react-query'

/** What moves money in, and what moves it out. */
export type TransferItem = 'deposit' | 'instant_withdraw'

const lookUps = new Map<TransferItem, Promise<CatalogItem>>()

/** What a transfer is an order for. Once the catalogue has told, it is kept as long as the app runs. */
export function peekItem(identifier: TransferItem): Promise<CatalogItem> {
  const lookUp = lookUps.get(identifier) ?? lookUpItem(identifier)
  lookUps.set(identifier, lookUp)
  lookUp.catch(() => lookUps.delete(identifier))
  return lookUp
}

async function lookUpItem(identifier: TransferItem): Promise<CatalogItem> {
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
    // The forms say so themselves.
    meta: { silent: true },
  })
}
