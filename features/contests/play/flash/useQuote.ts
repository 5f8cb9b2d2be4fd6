import type { Id } from '@quorvex/api'
import { useFlashQuote } from '@quorvex/exchange/engagements'
import { toCents } from '@quorvex/exchange/money'
import { useEffect } from 'react'

/** What a stake would return. It is asked anew when the pool has changed under it. */
export function useQuote(marketId: Id, stake: number, pool: number) {
  const { data: quote, refetch } = useFlashQuote(marketId, stake)
  const quotedPool = toCents((quote?.pool_total_after ?? 0) - (quote?.stake ?? 0))
  // Once for each pool: the quote may know more than the page does.
  const newPool = quote?.stake === stake && quotedPool !== toCents(pool) ? pool : undefined
  useEffect(() => {
    if (newPool !== undefined) void refetch()
  }, [newPool, refetch])
  return stake > 0 ? quote : undefined
}
