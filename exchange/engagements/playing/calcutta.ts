import { type Id, type MarketType, placeCalcuttaBidV2 } from '@quorvex/api'
import { useContestKey, useContestWrite } from '../useContestWrite'

type CalcuttaBid = { item_id: Id; amount: number }

/**
 * Bids on an item of an auction. The money comes from what the player paid in when joining, not from the
 * balance.
 */
export function usePlaceCalcuttaBid(key: string, itemId: Id, marketType?: MarketType) {
  return useContestWrite({
    mutationKey: useContestKey(key, 'bid', String(itemId)),
    send: ({ item_id, amount }: CalcuttaBid) => placeCalcuttaBidV2(item_id, amount),
    // No `paymentKind`: if the same bid is sent twice, the second one doesn't outbid the first and costs
    // nothing.
    costs: { marketType },
  })
}
