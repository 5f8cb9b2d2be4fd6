/** What entrants do inside a contest, by its type. */
import {
  acceptSquaresOffer,
  answerPollQuestion,
  buySquares,
  type ContestParlayRequest,
  cancelSquaresOffer,
  createCompetitionParlay,
  createCompetitionPick,
  enterBracketCompetition,
  FlashApi,
  type Id,
  type MarketType,
  type OrderContextHash,
  type PickRequest,
  type PollAnswer,
  placeCalcuttaBidV2,
  placeSquaresBids,
  postSquaresOffer,
  removeCompetitionPick,
  renameBracketEntry,
  type SquarePrice,
  type SquaresOfferRequest,
  saveBracketPicks,
  servePollQuestion,
  withdrawBracketEntry,
  withdrawSquaresBid,
} from '@quorvex/api'
import { useMutation, useMutationState } from '@tanstack/react-query'
import { potFor, sumOf } from './payments'
import { useContestWrite } from './useContestWrite'

const PICKING = ['engagements', 'picking']

export function useCreatePick() {
  return useContestWrite({
    key: PICKING,
    send: (pick: PickRequest) => createCompetitionPick(pick),
    meta: { errorTitle: "Couldn't place that pick" },
  })
}

type PickRemoval = { competition_pick_id: string; order_context_hash: OrderContextHash }

export function useRemovePick() {
  return useContestWrite({
    key: PICKING,
    send: ({ competition_pick_id }: PickRemoval) => removeCompetitionPick(competition_pick_id),
    meta: { errorTitle: "Couldn't remove that pick" },
  })
}

/** The outcomes that are being picked or taken back just now. */
export function usePicksUnderWay(): Set<OrderContextHash> {
  const hashes = useMutationState({
    filters: { mutationKey: PICKING, status: 'pending' },
    select: ({ state }) => (state.variables as PickRequest | PickRemoval).order_context_hash,
  })
  return new Set(hashes)
}

export function useCreateParlay() {
  return useContestWrite({
    send: (parlay: ContestParlayRequest) => createCompetitionParlay(parlay),
    meta: { success: 'Parlay placed.', errorTitle: "Couldn't place that parlay" },
  })
}

export function useFlashStake() {
  return useContestWrite({
    send: (stake: FlashApi.FlashStake) => FlashApi.stakeFlashMarket(stake),
    meta: { success: 'Stake placed.', errorTitle: "Couldn't place that stake" },
  })
}

/** Shows a question to the player, which starts its clock. */
export function useServeQuestion() {
  return useMutation({ mutationFn: (question_id: Id) => servePollQuestion(question_id) })
}

export function useAnswerQuestion() {
  return useContestWrite({
    send: (answer: PollAnswer) => answerPollQuestion(answer),
    meta: { success: 'Answer locked in.', errorTitle: "Couldn't submit that answer" },
  })
}

/** What pays for squares. */
type Purse = { market_type?: MarketType; promo_balance?: boolean }

type SquaresPurchase = Purse & { engagement_key: string; player_squares: SquarePrice[] }

export function useBuySquares() {
  return useContestWrite({
    send: ({ engagement_key, player_squares, promo_balance }: SquaresPurchase) =>
      buySquares(engagement_key, player_squares, promo_balance),
    payment: ({ player_squares, market_type, promo_balance }) => ({
      pot: potFor(market_type, promo_balance),
      amount: sumOf(player_squares.map(square => square.amount)),
    }),
    meta: { success: 'Squares bought.', errorTitle: "Couldn't buy those squares" },
  })
}

/** `reserve` is what the bids hold beyond the player's standing ones. */
type SealedBids = Purse & { engagement_key: string; bids: SquarePrice[]; reserve: number }

export function usePlaceSquaresBids() {
  return useContestWrite({
    send: ({ engagement_key, bids, promo_balance }: SealedBids) =>
      placeSquaresBids(engagement_key, bids, promo_balance),
    payment: ({ reserve, market_type, promo_balance }) => ({
      pot: potFor(market_type, promo_balance),
      amount: reserve,
    }),
    meta: {
      success: 'Bids placed. They stay sealed until the auction closes.',
      errorTitle: "Couldn't place those bids",
    },
  })
}

export function useWithdrawSquaresBid() {
  return useContestWrite({
    send: ({
      engagement_key,
      squares_bid_v2_id,
    }: {
      engagement_key: string
      squares_bid_v2_id: Id
    }) => withdrawSquaresBid(engagement_key, squares_bid_v2_id),
    meta: { success: 'Bid withdrawn.', errorTitle: "Couldn't withdraw that bid" },
  })
}

const ABOUT_OFFERS = { subject: 'squares offers' }

export function usePostSquaresOffer() {
  return useContestWrite({
    send: (offer: SquaresOfferRequest) => postSquaresOffer(offer),
    meta: ABOUT_OFFERS,
  })
}

export function useCancelSquaresOffer() {
  return useContestWrite({
    send: (offer_id: Id) => cancelSquaresOffer(offer_id),
    meta: ABOUT_OFFERS,
  })
}

/** The amount is paid only by who buys from an ask. */
type OfferAcceptance = Purse & { board_id: Id; offer_id: Id; amount?: number }

export function useAcceptSquaresOffer() {
  return useContestWrite({
    send: ({ board_id, offer_id }: OfferAcceptance) => acceptSquaresOffer(board_id, offer_id),
    payment: ({ amount = 0, market_type, promo_balance }) => ({
      pot: potFor(market_type, promo_balance),
      amount,
    }),
    meta: ABOUT_OFFERS,
  })
}

/** Their failures have no title: the next write about brackets takes the notice away all the same. */
const ABOUT_BRACKETS = { subject: 'brackets' }

export function useEnterBracket() {
  return useContestWrite({
    send: ({ competition_id, promo_balance }: { competition_id: Id; promo_balance?: boolean }) =>
      enterBracketCompetition(competition_id, { promo_balance }),
    // Paid for: without a word it would be bought again.
    meta: { ...ABOUT_BRACKETS, success: 'Bracket started.' },
  })
}

type BracketPicks = { entry_id: Id; picks: Parameters<typeof saveBracketPicks>[1] }

export function useSaveBracketPicks() {
  return useContestWrite({
    send: ({ entry_id, picks }: BracketPicks) => saveBracketPicks(entry_id, picks),
    meta: ABOUT_BRACKETS,
  })
}

export function useRenameBracketEntry() {
  return useContestWrite({
    send: ({ entry_id, entry_name }: { entry_id: Id; entry_name: string }) =>
      renameBracketEntry(entry_id, entry_name),
    meta: ABOUT_BRACKETS,
  })
}

export function useWithdrawBracketEntry() {
  return useContestWrite({
    send: (entry_id: Id) => withdrawBracketEntry(entry_id),
    meta: ABOUT_BRACKETS,
  })
}

/** Bids draw on what the entry has paid in, not on the balance. */
export function usePlaceCalcuttaBid() {
  return useContestWrite({
    send: ({ item_id, amount }: { item_id: Id; amount: number }) =>
      placeCalcuttaBidV2(item_id, amount),
    meta: { subject: 'calcutta bids' },
  })
}
