/*
 * Changes who owns the squares of a contest's board: by direct purchase, by sealed bids in an
 * auction, or by offers between players. Each hook passes its API call and its cost to
 * `useContestWrite`, which deducts the payment, sends the request and marks the contest as
 * changed. Only a purchase also writes its result into the cached contest.
 */
import {
  acceptSquaresOffer,
  buySquares,
  cancelSquaresOffer,
  type EngagementDetail,
  type Id,
  placeSquaresBids,
  postSquaresOffer,
  type Square,
  type SquarePrice,
  type SquaresOfferRequest,
  withdrawSquaresBid,
} from '@quorvex/api'
import type { PaymentApproval } from '@quorvex/exchange/gate'
import type { Payment } from '@quorvex/exchange/payments'
import { patchQuery } from '@quorvex/frame/freshness'
import { BALANCES } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { engagementKeys } from '../queries'
import { useContestKey, useContestWrite } from '../useContestWrite'

type SquaresPurchase = {
  engagement_key: string
  player_squares: SquarePrice[]
  payment: Payment
}

export function useBuySquares(key: string) {
  const { playerId } = useApi()
  return useContestWrite({
    mutationKey: useContestKey(key, 'squares'),
    // `engagement_key` addresses the purchase, while the hook's `key` selects the cached contest
    // to patch, so both must name the same contest.
    send: ({ engagement_key, player_squares, payment }: SquaresPurchase) =>
      buySquares(engagement_key, player_squares, BALANCES[payment.paidFrom].isPromo),
    costs: { fromBalance: ({ payment }) => payment },
    applyResponse: (queryClient, _answer, { player_squares }) =>
      patchQuery<EngagementDetail<'squares'>>(queryClient, engagementKeys.detail(key), contest => {
        // Copies are made along the changed path, and squares without a bid keep their identity.
        // If the contest has no `squares`, the value stays undefined.
        const squares = contest.detail.squares?.map(square =>
          applyBid(square, player_squares, playerId),
        )
        return { ...contest, detail: { ...contest.detail, squares } }
      }),
    meta: {
      success: 'Squares bought.',
      errorTitle: "Couldn't buy those squares",
      hasFullResponse: true,
    },
  })
}

/** Returns the square with the player as its owner, unless someone has outbid them since. */
function applyBid(square: Square, bids: SquarePrice[], playerId: Id | undefined): Square {
  // Ids are compared as strings, so 12 and '12' are the same square.
  const bid = bids.find(({ square_v2_id }) => String(square_v2_id) === String(square.square_v2_id))
  const { owner_player_id, purchase_price = 0 } = square
  // An equal price keeps the cached owner: a bid of 5 leaves a square owned at 5 alone, but takes
  // one owned at 4. A square without an owner takes the bid at whatever price.
  if (!bid || (owner_player_id && purchase_price >= bid.amount)) return square
  return { ...square, owner_player_id: playerId, purchase_price: bid.amount }
}

type SealedBids = {
  engagement_key: string
  bids: SquarePrice[]
  /** The amount by which the new bids exceed the player's earlier ones. */
  payment: Payment
}

export function usePlaceSquaresBids(key: string) {
  return useContestWrite({
    mutationKey: useContestKey(key, 'bids'),
    // Of the payment, only its source reaches the API, as the promo flag. Its amount is what gets
    // deducted from the balance.
    send: ({ engagement_key, bids, payment }: SealedBids) =>
      placeSquaresBids(engagement_key, bids, BALANCES[payment.paidFrom].isPromo),
    costs: { fromBalance: ({ payment }) => payment },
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
    // The bid's own id identifies it, so `square_v2_id` isn't sent.
    send: ({ engagement_key, squares_bid_v2_id }: BidWithdrawal) =>
      withdrawSquaresBid(engagement_key, squares_bid_v2_id),
    costs: 'nothing',
    itemOf: ({ squares_bid_v2_id }) => squares_bid_v2_id,
    meta: { success: 'Bid withdrawn.', errorTitle: "Couldn't withdraw that bid" },
  })
}

/**
 * A bid costs nothing until the owner of the square accepts it. Then the bidder pays, without being asked
 * again. So the money gate must approve the payment when the bid is posted.
 */
type NewOffer = SquaresOfferRequest &
  ({ offer_type: 'ask' } | ({ offer_type: 'bid' } & PaymentApproval))

export function usePostSquaresOffer(key: string) {
  return useContestWrite({
    mutationKey: useContestKey(key, 'posting'),
    send: ({ board_id, square_v2_id, offer_type, amount }: NewOffer) =>
      postSquaresOffer({ board_id, square_v2_id, offer_type, amount }),
    costs: {
      // With an amount of 0, a bid of 20 deducts nothing now, but the rest of its approval still
      // goes through the paid path, where `paidFrom` determines the market type. `send` reads the
      // request itself and so still posts 20. An ask skips the payment altogether.
      fromBalance: offer => (offer.offer_type === 'bid' ? { ...offer, amount: 0 } : 'nothing'),
    },
    itemOf: ({ square_v2_id }) => square_v2_id,
    meta: { showsRefusal: true },
  })
}

export function useCancelSquaresOffer(key: string) {
  return useContestWrite({
    mutationKey: useContestKey(key, 'cancelling'),
    send: (offer_id: Id) => cancelSquaresOffer(offer_id),
    costs: 'nothing',
    itemOf: offer_id => offer_id,
  })
}

/** `payment` is 'nothing' if the player accepts a bid for their own square: then the bidder pays. */
type OfferAcceptance = {
  board_id: Id
  offer_id: Id
  payment: Payment | 'nothing'
}

export function useAcceptSquaresOffer(key: string) {
  return useContestWrite({
    mutationKey: useContestKey(key, 'offer'),
    // For 'nothing', no amount is deducted and no market type is passed on.
    send: ({ board_id, offer_id }: OfferAcceptance) => acceptSquaresOffer(board_id, offer_id),
    costs: { fromBalance: ({ payment }) => payment },
  })
}
