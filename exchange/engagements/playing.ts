/** What entrants do inside a contest, by its type. */

import {
  acceptSquaresOffer,
  answerPollQuestion,
  buySquares,
  type ContestParlayRequest,
  cancelSquaresOffer,
  createCompetitionParlay,
  createCompetitionPick,
  type EngagementDetail,
  enterBracketCompetition,
  FlashApi,
  getEngagement,
  type Id,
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
import { sumOf } from '@quorvex/exchange/payments'
import { BALANCES, type BalanceKind } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { useWrite } from '@quorvex/frame/writes'
import { within } from '@quorvex/platform/pause'
import { useMutationState } from '@tanstack/react-query'
import {
  BRACKET,
  BRACKET_WITHDRAWAL,
  CALCUTTA_BID,
  CONTEST_PARLAY,
  FLASH_STAKE,
  PICK,
  SEALED_BIDS,
  SQUARE_OFFER,
  SQUARE_TRADE,
  SQUARES,
} from './deeds'
import { useContestWrite, type WriteEnd } from './useContestWrite'

/**
 * Shared by creating and removing a pick, so that `usePicksUnderWay` finds both with one filter.
 * Any other write given this key must have an `order_context_hash` in its variables, too.
 */
const PICKING = ['engagements', 'picking']

export function useCreatePick() {
  return useContestWrite({
    key: PICKING,
    send: (pick: PickRequest) => createCompetitionPick(pick),
    deed: {
      kind: PICK,
      trailOf: ({ engagement_key, order_context_hash, stake }) => ({
        key: engagement_key,
        hash: order_context_hash,
        stake,
      }),
    },
    // The item is the outcome, as in `useRemovePick`, so picking an outcome and taking it back
    // name the same item.
    itemOf: ({ order_context_hash }) => order_context_hash,
    meta: { errorTitle: "Couldn't place that pick" },
  })
}

/**
 * Only the pick's id is sent. The hash is there for `itemOf` and for `usePicksUnderWay`, which
 * couldn't tell the outcome from the id.
 */
type PickRemoval = { competition_pick_id: string; order_context_hash: OrderContextHash }

export function useRemovePick() {
  return useContestWrite({
    key: PICKING,
    send: ({ competition_pick_id }: PickRemoval) => removeCompetitionPick(competition_pick_id),
    itemOf: ({ order_context_hash }) => order_context_hash,
    meta: { errorTitle: "Couldn't remove that pick" },
  })
}

/** The outcomes that are being picked or taken back just now. */
export function usePicksUnderWay(): Set<OrderContextHash> {
  // Reads the variables of the pending writes from the mutation cache, so a component sees picks
  // that were started elsewhere, too. An outcome drops out as soon as its write succeeds or fails.
  const hashes = useMutationState({
    filters: { mutationKey: PICKING, status: 'pending' },
    // The cache doesn't know the type of the variables. The cast holds because both hooks that use
    // `PICKING` send an object with this hash.
    select: ({ state }) => (state.variables as PickRequest | PickRemoval).order_context_hash,
  })
  // Two pending writes for the same outcome count once: the hashes a, b, a give a set of two. The
  // set is a new object on every render, so don't use it as a dependency of an effect or a memo.
  return new Set(hashes)
}

export function useCreateContestParlay(onEnd?: WriteEnd<ContestParlayRequest>) {
  return useContestWrite({
    onEnd,
    send: (parlay: ContestParlayRequest) => createCompetitionParlay(parlay),
    deed: {
      kind: CONTEST_PARLAY,
      // The trail keeps just the hash of each leg, in the order of the request, while `send`
      // passes the legs on whole.
      trailOf: ({ engagement_key, legs, stake }) => ({
        key: engagement_key,
        legs: legs.map(({ order_context_hash }) => order_context_hash),
        stake,
      }),
    },
    meta: { success: 'Parlay placed.', errorTitle: "Couldn't place that parlay" },
  })
}

export function useFlashStake() {
  return useContestWrite({
    send: (stake: FlashApi.FlashStake) => FlashApi.stakeFlashMarket(stake),
    deed: {
      kind: FLASH_STAKE,
      // The request has only the market's id, so the contest's key is built here: market 7 becomes
      // "flash:7".
      trailOf: ({ flash_market_id, flash_market_outcome_id: outcomeId, stake }) => ({
        key: `flash:${flash_market_id}`,
        outcomeId,
        stake,
      }),
    },
    // Two quick taps are two stakes.
    repeats: true,
    meta: { success: 'Stake placed.', errorTitle: "Couldn't place that stake" },
  })
}

/** The questions that are being shown, by their id. */
const serving = new Map<string, Promise<unknown>>()

/** A question that takes longer to be shown may never be, while its time runs. */
const LONGEST_SERVE_MS = 3_000

/** Shows a question to the player, which starts its clock. */
export function useServeQuestion() {
  // Works together with `useAnswerQuestion`: the request is noted in `serving` before this
  // returns, so an answer given right afterwards finds it and waits for it.
  return useWrite({
    mutationFn: (question_id: Id) => {
      // Ids are turned into strings here and when an answer looks them up, because a Map would
      // treat 7 and "7" as two different keys.
      const id = String(question_id)
      const served = servePollQuestion(question_id)
      // Runs on success and on failure alike. As the handler of both, it also turns a failed
      // request into a fulfilled promise for the waiting answer, while the mutation still gets the
      // failure from `served` itself.
      const end = () => void serving.delete(id)
      serving.set(id, within(LONGEST_SERVE_MS, served.then(end, end)))
      return served
    },
    itemOf: question_id => question_id,
  })
}

export function useAnswerQuestion(engagementKey: string) {
  return useContestWrite<PollAnswer, unknown>({
    // If the question isn't being served any more, the map has no entry and the answer goes out
    // without a delay.
    send: async answer => {
      // Ahead of its question, an answer would be one to a question never shown: without a bonus.
      await serving.get(String(answer.question_id))
      return answerPollQuestion(answer)
    },
    // Fetches the contest anew and looks for the player's own response to this question. The
    // result is undefined if there is none. Ids are compared as strings, so 7 matches "7".
    find: async ({ question_id }) => {
      const { detail } = (await getEngagement(engagementKey)) as EngagementDetail<'poll'>
      return detail.my_responses?.find(
        ({ poll_question_v2_id }) => String(poll_question_v2_id) === String(question_id),
      )
    },
    itemOf: ({ question_id }) => question_id,
    meta: { success: 'Answer locked in.', errorTitle: "Couldn't submit that answer" },
  })
}

type SquaresPurchase = {
  engagement_key: string
  player_squares: SquarePrice[]
  paidFrom: BalanceKind
}

export function useBuySquares(onEnd?: WriteEnd<SquaresPurchase>) {
  return useContestWrite({
    onEnd,
    // The service is told only whether promotional money is used; which balance that is stays in
    // `paidFrom`, for the payment below.
    send: ({ engagement_key, player_squares, paidFrom }: SquaresPurchase) =>
      buySquares(engagement_key, player_squares, BALANCES[paidFrom].isPromo),
    deed: {
      kind: SQUARES,
      trailOf: ({ engagement_key, player_squares }) => ({
        key: engagement_key,
        squares: player_squares,
      }),
    },
    // The payment is the sum of all squares in the purchase: two squares at 5 and 7.50 make 12.50.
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

export function usePlaceSquaresBids(onEnd?: WriteEnd<SealedBids>) {
  return useContestWrite({
    onEnd,
    send: ({ engagement_key, bids, paidFrom }: SealedBids) =>
      placeSquaresBids(engagement_key, bids, BALANCES[paidFrom].isPromo),
    deed: {
      kind: SEALED_BIDS,
      trailOf: ({ engagement_key, bids }) => ({ key: engagement_key, squares: bids }),
    },
    // Pays only what the new bids hold in addition. If 10 is held already and the new bids need
    // 15, the reserve is 5, and paying the sum of the bids would take the first 10 twice.
    payment: ({ reserve, paidFrom }) => ({ paidFrom, amount: reserve }),
    meta: {
      success: 'Bids placed. They stay sealed until the auction closes.',
      errorTitle: "Couldn't place those bids",
    },
  })
}

/**
 * The square's id isn't sent, as the service finds the bid by its own id. It is needed for the
 * trail, which is kept by square.
 */
type BidWithdrawal = { engagement_key: string; squares_bid_v2_id: Id; square_v2_id: Id }

export function useWithdrawSquaresBid() {
  return useContestWrite({
    send: ({ engagement_key, squares_bid_v2_id }: BidWithdrawal) =>
      withdrawSquaresBid(engagement_key, squares_bid_v2_id),
    deed: {
      kind: SEALED_BIDS,
      // Has the same kind as placing bids, so a withdrawal is written as a bid of 0 on the one
      // square. `isWithdrawal` tells it from a placed bid.
      trailOf: ({ engagement_key, square_v2_id }) => ({
        key: engagement_key,
        squares: [{ square_v2_id, amount: 0 }],
        isWithdrawal: true,
      }),
    },
    meta: { success: 'Bid withdrawn.', errorTitle: "Couldn't withdraw that bid" },
  })
}

/**
 * One subject for posting, cancelling and accepting, so the three hooks report under the same
 * heading.
 */
const ABOUT_OFFERS = { subject: 'squares offers' }

export function usePostSquaresOffer() {
  const { playerId } = useApi()
  return useContestWrite({
    send: (offer: SquaresOfferRequest) => postSquaresOffer(offer),
    deed: {
      kind: SQUARE_OFFER,
      // The board's id is replaced by the contest's key, so board 812 becomes "squares:812", and
      // the rest of the offer is copied. The player's id comes from the session and goes only into
      // the trail.
      trailOf: ({ board_id, ...offer }) => ({ key: `squares:${board_id}`, ...offer, playerId }),
    },
    meta: ABOUT_OFFERS,
  })
}

export function useCancelSquaresOffer() {
  return useContestWrite({
    send: (offer_id: Id) => cancelSquaresOffer(offer_id),
    itemOf: offer_id => offer_id,
    meta: ABOUT_OFFERS,
  })
}

/** The amount is paid only by who buys from an ask. */
type OfferAcceptance = {
  board_id: Id
  offer_id: Id
  square_v2_id: Id
  /**
   * Leave this out when selling to a bid. Its mere presence marks a purchase, so an amount of 0
   * would still count as one.
   */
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
    itemOf: ({ offer_id }) => offer_id,
    // Without an amount the player is the seller, and the payment is 0.
    payment: ({ amount = 0, paidFrom }) => ({ paidFrom, amount }),
    meta: ABOUT_OFFERS,
  })
}

/** Their failures have no title: the next write about brackets takes the notice away all the same. */
const ABOUT_BRACKETS = { subject: 'brackets' }

export function useEnterBracket() {
  return useContestWrite({
    send: ({ competition_id }: { competition_id: Id }) => enterBracketCompetition(competition_id),
    deed: {
      kind: BRACKET,
      trailOf: ({ competition_id }) => ({ key: `bracket:${competition_id}` }),
    },
    // Paid for: without a word it would be bought again.
    meta: { ...ABOUT_BRACKETS, success: 'Bracket started.' },
  })
}

/**
 * The type of the picks is taken from the second parameter of the API function, so the two can't
 * drift apart.
 */
export type BracketPicks = { entry_id: Id; picks: Parameters<typeof saveBracketPicks>[1] }

export function useSaveBracketPicks(onEnd?: WriteEnd<BracketPicks>) {
  return useContestWrite({
    onEnd,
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

/**
 * Only the entry's id is sent. The competition's id serves to build the contest's key for the
 * trail.
 */
type BracketWithdrawal = { competition_id: Id; entry_id: Id }

export function useWithdrawBracketEntry() {
  return useContestWrite({
    send: ({ entry_id }: BracketWithdrawal) => withdrawBracketEntry(entry_id),
    deed: {
      kind: BRACKET_WITHDRAWAL,
      trailOf: ({ competition_id, entry_id }) => ({
        key: `bracket:${competition_id}`,
        entryId: entry_id,
      }),
    },
    itemOf: ({ entry_id }) => entry_id,
    meta: ABOUT_BRACKETS,
  })
}

type CalcuttaBid = { engagement_key: string; item_id: Id; amount: number }

/** Bids draw on what the entry has paid in, not on the balance. */
export function usePlaceCalcuttaBid() {
  // A bid doesn't say who made it, so the trail gets the player's id from the session.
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
    meta: { subject: 'calcutta bids' },
  })
}
