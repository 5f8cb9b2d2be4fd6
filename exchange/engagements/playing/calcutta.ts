import { type Id, placeCalcuttaBidV2 } from '@quorvex/api'
import { centsOf } from '@quorvex/exchange/money'
import { useApi } from '@quorvex/frame/session'
import { contest, deed, onceSo } from '../deed'
import { useContestWrite } from '../useContestWrite'

type CalcuttaBidTrail = { itemId: Id; amount: number; playerId: string | undefined }

/** The player leads with a bid as high as this one. */
const CALCUTTA_BID = deed(
  contest<'calcutta'>(),
  { name: 'calcutta bid', noun: 'bid' },
  ({ detail }, { itemId, amount, playerId }: CalcuttaBidTrail) =>
    onceSo(
      detail.items?.some(
        ({ calcutta_auction_item_id, current_bid, winning_player_id }) =>
          String(calcutta_auction_item_id) === String(itemId) &&
          String(winning_player_id) === playerId &&
          centsOf(Number(current_bid ?? 0)) >= centsOf(amount),
      ),
    ),
)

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
