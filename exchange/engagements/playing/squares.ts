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
import { useApi } from '@quorvex/frame/session'
import { SEALED_BIDS, SQUARE_OFFER, SQUARE_TRADE, SQUARES } from '../deeds'
import { useContestWrite } from '../useContestWrite'

type SquaresPurchase = {
  engagement_key: string
  player_squares: SquarePrice[]
  paidFrom: BalanceKind
}

export function useBuySquares() {
  return useContestWrite({
    send: ({ engagement_key, player_squares, paidFrom }: SquaresPurchase) =>
      buySquares(engagement_key, player_squares, BALANCES[paidFrom].isPromo),
    deed: {
      kind: SQUARES,
      trailOf: ({ engagement_key, player_squares }) => ({
        key: engagement_key,
        squares: player_squares,
      }),
    },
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

export function usePlaceSquaresBids() {
  return useContestWrite({
    send: ({ engagement_key, bids, paidFrom }: SealedBids) =>
      placeSquaresBids(engagement_key, bids, BALANCES[paidFrom].isPromo),
    deed: {
      kind: SEALED_BIDS,
      trailOf: ({ engagement_key, bids }) => ({ key: engagement_key, squares: bids }),
    },
    payment: ({ reserve, paidFrom }) => ({ paidFrom, amount: reserve }),
    meta: {
      success: 'Bids placed. They stay sealed until the auction closes.',
      errorTitle: "Couldn't place those bids",
    },
  })
}

type BidWithdrawal = { engagement_key: string; squares_bid_v2_id: Id; square_v2_id: Id }

export function useWithdrawSquaresBid() {
  return useContestWrite({
    send: ({ engagement_key, squares_bid_v2_id }: BidWithdrawal) =>
      withdrawSquaresBid(engagement_key, squares_bid_v2_id),
    deed: {
      kind: SEALED_BIDS,
      trailOf: ({ engagement_key, square_v2_id }) => ({
        key: engagement_key,
        squares: [{ square_v2_id, amount: 0 }],
        isWithdrawal: true,
      }),
    },
    meta: { success: 'Bid withdrawn.', errorTitle: "Couldn't withdraw that bid" },
  })
}

export function usePostSquaresOffer() {
  const { playerId } = useApi()
  return useContestWrite({
    send: (offer: SquaresOfferRequest) => postSquaresOffer(offer),
    deed: {
      kind: SQUARE_OFFER,
      trailOf: ({ board_id, ...offer }) => ({ key: `squares:${board_id}`, ...offer, playerId }),
    },
  })
}

export function useCancelSquaresOffer() {
  return useContestWrite({
    send: (offer_id: Id) => cancelSquaresOffer(offer_id),
  })
}

/** The amount is paid only by who buys from an ask. */
type OfferAcceptance = {
  board_id: Id
  offer_id: Id
  square_v2_id: Id
  amount?: number
  paidFrom: BalanceKind
}

export function useAcceptSquaresOffer() {
  return useContestWrite({
    send: ({ board_id, offer_id }: OfferAcceptance) => acceptSquaresOffer(board_id, offer_id),
    deed: {
      kind: SQUARE_TRADE,
      trailOf: ({ board_id, offer_id, square_v2_id, amount }) => ({
        key: `squares:${board_id}`,
        offerId: offer_id,
        squareId: square_v2_id,
        isPurchase: amount !== undefined,
      }),
    },
    payment: ({ amount = 0, paidFrom }) => ({ paidFrom, amount }),
  })
}
