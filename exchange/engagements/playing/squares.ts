import {
  acceptSquaresOffer,
  buySquares,
  cancelSquaresOffer,
  type Id,
  placeSquaresBids,
  postSquaresOffer,
  type SquarePrice,
  type SquaresOfferRequest,
  withdrawSquaresBid,
} from '@quorvex/api'
import { sumOf } from '@quorvex/exchange/payments'
import { BALANCES, type BalanceKind } from '@quorvex/frame/player'
import { useContestKey, useContestWrite } from '../useContestWrite'

type SquaresPurchase = {
  engagement_key: string
  player_squares: SquarePrice[]
  paidFrom: BalanceKind
}

export function useBuySquares(key: string) {
  return useContestWrite({
    mutationKey: useContestKey(key, 'squares'),
    send: ({ engagement_key, player_squares, paidFrom }: SquaresPurchase) =>
      buySquares(engagement_key, player_squares, BALANCES[paidFrom].isPromo),
    payment: ({ player_squares, paidFrom }) => ({
      paidFrom,
      amount: sumOf(player_squares.map(square => square.amount)),
    }),
    meta: { success: 'Squares bought.', errorTitle: "Couldn't buy those squares" },
  })
}

type SealedBids = {
  engagement_key: string
  bids: SquarePrice[]
  /** What the bids hold beyond the player's standing ones. */
  reserve: number
  paidFrom: BalanceKind
}

export function usePlaceSquaresBids(key: string) {
  return useContestWrite({
    mutationKey: useContestKey(key, 'bids'),
    send: ({ engagement_key, bids, paidFrom }: SealedBids) =>
      placeSquaresBids(engagement_key, bids, BALANCES[paidFrom].isPromo),
    payment: ({ reserve, paidFrom }) => ({ paidFrom, amount: reserve }),
    meta: {
      success: 'Bids placed. They stay sealed until the auction closes.',
      errorTitle: "Couldn't place those bids",
    },
  })
}

type BidWithdrawal = { engagement_key: string; squares_bid_v2_id: Id; square_v2_id: Id }

export function useWithdrawSquaresBid(key: string) {
  return useContestWrite({
    mutationKey: useContestKey(key, 'withdrawal'),
    send: ({ engagement_key, squares_bid_v2_id }: BidWithdrawal) =>
      withdrawSquaresBid(engagement_key, squares_bid_v2_id),
    meta: { success: 'Bid withdrawn.', errorTitle: "Couldn't withdraw that bid" },
  })
}

export function usePostSquaresOffer(key: string) {
  return useContestWrite({
    mutationKey: useContestKey(key, 'posting'),
    send: (offer: SquaresOfferRequest) => postSquaresOffer(offer),
    itemOf: ({ square_v2_id }) => square_v2_id,
    meta: { showsRefusal: true },
  })
}

export function useCancelSquaresOffer(key: string) {
  return useContestWrite({
    mutationKey: useContestKey(key, 'cancelling'),
    send: (offer_id: Id) => cancelSquaresOffer(offer_id),
  })
}

/** The amount is paid only by who buys from an ask. */
type OfferAcceptance = {
  board_id: Id
  offer_id: Id
  amount?: number
  paidFrom: BalanceKind
}

export function useAcceptSquaresOffer(key: string) {
  return useContestWrite({
    mutationKey: useContestKey(key, 'offer'),
    send: ({ board_id, offer_id }: OfferAcceptance) => acceptSquaresOffer(board_id, offer_id),
    payment: ({ amount = 0, paidFrom }) => ({ paidFrom, amount }),
  })
}
