import { type Id, placeCalcuttaBidV2 } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { CALCUTTA_BID } from '../deeds'
import { useContestWrite } from '../useContestWrite'

type CalcuttaBid = { engagement_key: string; item_id: Id; amount: number }

/** Bids draw on what the entry has paid in, not on the balance. */
export function usePlaceCalcuttaBid() {
  const { playerId } = useApi()
  return useContestWrite({
    send: ({ item_id, amount }: CalcuttaBid) => placeCalcuttaBidV2(item_id, amount),
    deed: {
      kind: CALCUTTA_BID,
      trailOf: ({ engagement_key, item_id, amount }) => ({
        key: engagement_key,
        itemId: item_id,
        amount,
        playerId,
      }),
    },
  })
}
