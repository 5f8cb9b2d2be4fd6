import { type Id, type MarketType, placeCalcuttaBidV2 } from '@quorvex/api'
import { useContestKey, useContestWrite } from '../useContestWrite'

type CalcuttaBid = { item_id: Id; amount: number }

/** Bids draw on what the entry has paid in, not on the balance. */
export function usePlaceCalcuttaBid(key: string, itemId: Id, marketType?: MarketType) {
  return useContestWrite({
    mutationKey: useContestKey(key, 'bid', String(itemId)),
    send: ({ item_id, amount }: CalcuttaBid) => placeCalcuttaBidV2(item_id, amount),
    // Nor does a bid pay twice: the same one again no longer leads.
    costs: { marketType },
  })
}
