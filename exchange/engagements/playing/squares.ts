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
import { contest, deed, isSame, onceSo } from '../deed'
import { useContestWrite } from '../useContestWrite'

type OfSquare = { square_v2_id: Id }

/** Squares that the player holds at the price of the bid. */
const SQUARES = deed(
  contest<'squares'>(),
  { name: 'squares', noun: 'purchase' },
  ({ detail }, { squares }: { squares: SquarePrice[] }) =>
    onceSo(
      squares.every(wanted =>
        detail.my_squares?.some(
          each => isSquare(each, wanted) && isSame(each.purchase_price, wanted.amount),
        ),
      ),
    ),
)

/** Bids that stand, or one that is withdrawn: the one that comes last counts. */
const SEALED_BIDS = deed(
  contest<'squares'>(),
  { name: 'sealed bids', noun: 'change to your bids' },
  ({ detail }, { squares, isWithdrawal }: { squares: SquarePrice[]; isWithdrawal?: boolean }) =>
    onceSo(
      squares.every(wanted => {
        const bid = detail.my_bids?.find(each => isSquare(each, wanted))
        return isWithdrawal ? !bid : bid !== undefined && isSame(bid.amount, wanted.amount)
      }),
    ),
)

type OfferTrail = Pick<SquaresOfferRequest, 'square_v2_id' | 'offer_type' | 'amount'>

/** An offer that stands, or that somebody took at once: the square has changed hands then. */
const SQUARE_OFFER = deed(
  contest<'squares'>(),
  { name: 'square offer', noun: 'offer' },
  ({ detail }, offer: OfferTrail & { playerId: string | undefined }) => {
    const stands = detail.offers?.some(
      each =>
        isSquare(each, offer) &&
        String(each.player_id) === offer.playerId &&
        each.offer_type === offer.offer_type &&
        isSame(each.amount, offer.amount),
    )
    const isHeld = detail.my_squares?.some(each => isSquare(each, offer)) ?? false
    return onceSo(stands || isHeld === (offer.offer_type === 'bid'))
  },
)

type TradeTrail = { offerId: Id; squareId: Id; isPurchase: boolean }

/** Somebody's offer that the player took: it is gone, and the square has changed hands. */
const SQUARE_TRADE = deed(
  contest<'squares'>(),
  { name: 'square trade', noun: 'trade' },
  ({ detail }, { offerId, squareId, isPurchase }: TradeTrail) => {
    const isOffered = detail.offers?.some(
      ({ squares_offer_v2_id }) => String(squares_offer_v2_id) === String(offerId),
    )
    const isHeld =
      detail.my_squares?.some(each => isSquare(each, { square_v2_id: squareId })) ?? false
    return onceSo(!isOffered && isHeld === isPurchase)
  },
)

function isSquare(one: OfSquare, other: OfSquare): boolean {
  return String(one.square_v2_id) === String(other.square_v2_id)
}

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
