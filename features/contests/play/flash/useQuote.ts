import type { Id } from '@quorvex/api'
import { useFlashQuote } from '@quorvex/exchange/engagements'
import { roundToCents } from '@quorvex/exchange/money'
import { useEffect } from 'react'

/** Fetches what a stake would return, and refetches it when the pool on the page has changed. */
export function useQuote(marketId: Id, stake: number, pool: number) {
  const { data: quote, refetch } = useFlashQuote(marketId, stake)
  const quotedPool = roundToCents((quote?.pool_total_after ?? 0) - (quote?.stake ?? 0))
  // Refetch only once for each size of the pool. The quote can be newer than the page: their pools then
  // differ even after a refetch, and this would refetch again and again.
  const newPool = quote?.stake === stake && quotedPool !== roundToCents(pool) ? pool : undefined
  useEffect(() => {
    if (newPool !== undefined) void refetch()
  }, [newPool, refetch])
  return stake > 0 ? quote : undefined
}
