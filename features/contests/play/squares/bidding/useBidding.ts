import type { EngagementRecord } from '@quorvex/api'
import {
  useBuySquares,
  usePlaceSquaresBids,
  useWithdrawSquaresBid,
} from '@quorvex/exchange/engagements'
import type { Payment } from '@quorvex/exchange/payments'
import type { Board } from '../board'
import { type Basket, toRequest } from './basket'

export type Bidding = ReturnType<typeof useBidding>

type BidCallbacks = {
  onSuccessAnywhere: () => void
  onSuccess: () => void
  onError: (failure: Error) => void
}

/**
 * Sends a basket. In a live auction its squares are bought at once. Sealed bids
 * are held until the auction closes.
 */
export function useBidding({ engagement_key }: EngagementRecord) {
  const buy = useBuySquares(engagement_key)
  const placeSealed = usePlaceSquaresBids(engagement_key)
  const withdraw = useWithdrawSquaresBid(engagement_key)
  const bids = buy.chosen?.player_squares ?? placeSealed.chosen?.bids ?? []
  const withdrawn = withdraw.chosen ? [withdraw.chosen] : []
  return {
    /** The squares whose bids are being placed or withdrawn. */
    underWay: new Set([...bids, ...withdrawn].map(({ square_v2_id }) => String(square_v2_id))),
    isPending: buy.isPending || placeSealed.isPending || withdraw.isPending,
    withdraw,
    error: buy.error ?? placeSealed.error,
    send: (basket: Basket, board: Board, payment: Payment, after: BidCallbacks) => {
      const sent = toRequest(basket)
      if (board.isSealed) placeSealed.mutate({ engagement_key, bids: sent, payment }, after)
      else buy.mutate({ engagement_key, player_squares: sent, payment }, after)
    },
  }
}
