/** What players and organisers do in a contest, grouped by type, and the settings that hide a player's name. */
import { messageWithStatus } from '../transport/errorHandlers'
import { encodedPath } from '../transport/path'
import { service } from '../transport/service'
import type { Id, JsonObject, OrderContextHash } from '../transport/wire'
import type { ScoringMode } from './details'
import type { EngagementType } from './engagements'

/**
 * Every request below goes through this client, with a path relative to the service:
 * `/v2/brackets/enter` goes out as `/competitions/v2/brackets/enter`. Each call passes its own
 * text to `messageWithStatus`. A message in the service's response takes precedence over that
 * text, and the rejected error keeps the HTTP status, such as 409.
 */
const competitions = service('TP_SVC_API')

/** `stake` is only for wager contests. */
export type PickRequest = {
  /**
   * The contest's type and id joined by ":", such as "competition:7". In a path it has to be
   * escaped, as "competition%3A7", which `encodedPath` does.
   */
  engagement_key: string
  order_context_hash: OrderContextHash
  stake?: number
}

/**
 * One stake covers the whole parlay, so the legs carry only their hashes and no stakes of their
 * own.
 */
export type ContestParlayRequest = {
  engagement_key: string
  legs: { order_context_hash: OrderContextHash }[]
  stake: number
}

export type SelectionsRequest = {
  engagement_key: string
  contracts: {
    order_context_hash: OrderContextHash
    title: string
    subtitle?: string
    /** In a pick'em contest, the start of the selection's game. */
    closes_at?: string
  }[]
}

export type CompetitionPick = {
  /**
   * `removeCompetitionPick` needs this id. The hash of the selection is not enough for it.
   */
  competition_pick_id: Id
  order_context_hash: OrderContextHash
  stake?: number
  /** Includes the stake. */
  potential_winnings?: number
  /** Set on a leg of a parlay. */
  competition_parlay_id?: Id | null
  /** "win", "lose" or another value, once graded. */
  result_ind?: string | null
  grade_note?: string
}

/** Odds are in American format. */
export type CompetitionParlay = {
  /**
   * The legs carry the same id, which ties a pick to its parlay.
   */
  competition_parlay_id: Id
  legs?: CompetitionPick[]
  stake?: number
  potential_winnings?: number
  winnings?: number
  /**
   * A positive value is the profit on a stake of 100, a negative one the stake that wins 100. With
   * the stake included, 20 returns 50 at +150 and 30 at -200.
   */
  combined_odds?: number
  settled_odds?: number
  result_ind?: string | null
}

/** Another entrant's pick. It may be hidden until its game starts. */
export type FieldPick = {
  competition_pick_id: Id
  /**
   * Optional here, unlike in `CompetitionPick`, so code that looks up the selection by its hash
   * must cope with a pick that has none.
   */
  order_context_hash?: OrderContextHash
  contract_title?: string
  contract_subtitle?: string
  odds_at_pick?: number
  result_ind?: string | null
  hidden?: boolean
  hidden_reason?: string
}

/** Holds either the chosen option or the typed answer, depending on the question. */
export type PollAnswer = {
  question_id: Id
  /**
   * The compiler doesn't check that exactly one of this field and `input_value` is set, so the
   * caller has to.
   */
  poll_question_option_id?: Id
  input_value?: string | number
}

/**
 * Each square has its own amount, so one request can name different amounts for different squares.
 * Buying and bidding share this shape but send it under different keys, `player_squares` and
 * `bids`.
 */
export type SquarePrice = { square_v2_id: Id; amount: number }

export type SquaresOfferRequest = {
  /**
   * The plain id of the squares contest, not its key: 7 rather than "squares:7".
   */
  board_id: Id
  square_v2_id: Id
  offer_type: 'ask' | 'bid'
  amount: number
}

/** Without an `engagement_id`, the rule applies to all contests of the type. */
export type PrivacyRule = {
  engagement_type: EngagementType
  /**
   * Rules are read with the id, but set and cleared with the `engagement_key`. To match the two,
   * join type and id: "poll" and 7 make "poll:7".
   */
  engagement_id?: Id | null
  anonymous?: boolean
}

/**
 * Called without a pick, it still sends a request, with an empty object as the body. Nothing is
 * checked here, so the caller learns of missing fields only from the service's response.
 */
export function createCompetitionPick(pick?: PickRequest) {
  return competitions
    .post('/v2/engagements/competition/pick', pick ?? {})
    .catch(messageWithStatus('Unable to create pick'))
}

export function removeCompetitionPick(competition_pick_id: Id) {
  return competitions
    .post('/v2/engagements/competition/pick/remove', { competition_pick_id })
    .catch(messageWithStatus('Unable to remove pick'))
}

export function createCompetitionParlay(parlay?: ContestParlayRequest) {
  return competitions
    .post('/v2/engagements/competition/parlay', parlay ?? {})
    .catch(messageWithStatus('Unable to place parlay'))
}

/**
 * Single picks and parlays come back as two lists, and either can be missing, so callers need a
 * default for both.
 */
export function getMyCompetitionPicks(engagement_key: string) {
  return competitions
    .getAs<{ picks?: CompetitionPick[]; parlays?: CompetitionParlay[] }>(
      encodedPath`/v2/engagements/competition/picks/${engagement_key}`,
    )
    .catch(messageWithStatus('Unable to load picks'))
}

/**
 * Without a `player_id`, it reads the picks of all entrants. The test is for truthiness, so 0 or
 * an empty string also selects that path. The two paths are written out in full because
 * `encodedPath` escapes the slashes in inserted values: an inserted "/12" would become "%2F12".
 */
export function getFieldPicks(engagement_key: string, player_id?: Id) {
  return competitions
    .getAs<{ picks?: FieldPick[]; scoring_mode?: ScoringMode }>(
      player_id
        ? encodedPath`/v2/engagements/competition/picks/${engagement_key}/field/${player_id}`
        : encodedPath`/v2/engagements/competition/picks/${engagement_key}/field`,
    )
    .catch(messageWithStatus('Unable to load those picks'))
}

export function addCompetitionContest(selections?: SelectionsRequest) {
  return competitions
    .post('/v2/engagements/competition/contest', selections ?? {})
    .catch(messageWithStatus('Unable to add contest'))
}

/**
 * The object is sent unchanged as the whole body, so the caller must include whatever identifies
 * the contest. The default replaces only undefined, whereas the `?? {}` of the neighbouring
 * functions also replaces null.
 */
export function addCompetitionEvents(events: JsonObject = {}) {
  return competitions
    .post('/v2/engagements/competition/contest/events', events)
    .catch(messageWithStatus('Unable to add those events'))
}

/**
 * The selection is identified by the contest's key together with its hash, not by its
 * `competition_contract_id`.
 */
export function removeCompetitionContest(
  engagement_key: string,
  order_context_hash: OrderContextHash,
) {
  return competitions
    .post('/v2/engagements/competition/contest/remove', { engagement_key, order_context_hash })
    .catch(messageWithStatus('Unable to remove contest'))
}

/**
 * Picks belong to one entry, not to the contest, because a player can have several brackets in the
 * same competition. The list goes out in a single request, even if it is empty.
 */
export function saveBracketPicks(entry_id: Id, picks: { round_event_id: Id; pick_side_id: Id }[]) {
  return competitions
    .post('/v2/brackets/picks', { entry_id, picks })
    .catch(messageWithStatus('Unable to save those picks'))
}

/** The request doesn't say which balance pays: for a real-money contest, the service always takes cash. */
export function enterBracketCompetition(competition_id: Id, entry_name?: string) {
  // An undefined `entry_name` disappears when the body is turned into JSON, so an unnamed entry
  // sends just the `competition_id`.
  return competitions
    .post('/v2/brackets/enter', { competition_id, entry_name })
    .catch(messageWithStatus('Unable to enter that competition'))
}

export function withdrawBracketEntry(entry_id: Id) {
  return competitions
    .post('/v2/brackets/withdraw', { entry_id })
    .catch(messageWithStatus('Unable to withdraw that bracket'))
}

export function renameBracketEntry(entry_id: Id, entry_name: string) {
  return competitions
    .post('/v2/brackets/rename', { entry_id, entry_name })
    .catch(messageWithStatus('Unable to rename that bracket'))
}

export function getBracketEntry(entry_id: Id) {
  return competitions
    .get(encodedPath`/v2/brackets/entry/${entry_id}`)
    .catch(messageWithStatus('Unable to load that bracket'))
}

export function getBracketStandings(competition_id: Id) {
  return competitions
    .get(encodedPath`/v2/brackets/${competition_id}/standings`)
    .catch(messageWithStatus('Unable to load standings'))
}

/**
 * Takes a `bracket_id`, where the functions around it take a `competition_id` or an `entry_id`.
 * All of these have the type `Id`, so the compiler doesn't notice if one is passed for another.
 */
export function getBracketStructureV2(bracket_id: Id) {
  return competitions
    .get(encodedPath`/v2/brackets/structure/${bracket_id}`)
    .catch(messageWithStatus('Unable to load that bracket'))
}

/**
 * Sends the game as an object, while `unapplyBracketResult` names it only by its `round_event_id`.
 */
export function applyBracketResult(competition_id: Id, round_event: JsonObject) {
  return competitions
    .post('/v2/brackets/apply', { competition_id, round_event })
    .catch(messageWithStatus('Unable to apply that result'))
}

export function unapplyBracketResult(competition_id: Id, round_event_id: Id) {
  return competitions
    .post('/v2/brackets/unapply', { competition_id, round_event_id })
    .catch(messageWithStatus('Unable to withdraw that result'))
}

export function syncBracketResults(competition_id: Id) {
  return competitions
    .post('/v2/brackets/sync', { competition_id })
    .catch(messageWithStatus('Unable to sync that competition'))
}

/**
 * A POST rather than a GET, although the caller gets something to read: the seconds left to
 * answer, which may be missing. An answer given after the countdown is marked `timed_out` in the
 * player's `PollResponse`.
 */
export function servePollQuestion(question_id: Id) {
  return competitions
    .postAs<{ seconds_remaining?: number }>('/v2/polls/question/serve', { question_id })
    .catch(messageWithStatus('Unable to load that question'))
}

export function answerPollQuestion(answer?: PollAnswer) {
  return competitions
    .post('/v2/polls/answer', answer ?? {})
    .catch(messageWithStatus('Unable to save that answer'))
}

export function getPollCampaign(campaign_id: Id) {
  return competitions
    .get(encodedPath`/v2/polls/${campaign_id}`)
    .catch(messageWithStatus('Unable to load that campaign'))
}

export function getPollLeaderboard(campaign_id: Id) {
  return competitions
    .get(encodedPath`/v2/polls/${campaign_id}/leaderboard`)
    .catch(messageWithStatus('Unable to load the leaderboard'))
}

/**
 * Leaving out `promo_balance` is not the same request as passing false: undefined is dropped from
 * the JSON body, while false is sent.
 */
export function buySquares(
  engagement_key: string,
  player_squares: SquarePrice[],
  promo_balance?: boolean,
) {
  return competitions
    .post('/v2/engagements/squares/buy', { engagement_key, player_squares, promo_balance })
    .catch(messageWithStatus('Unable to update squares'))
}

export function placeSquaresBids(
  engagement_key: string,
  bids: SquarePrice[],
  promo_balance?: boolean,
) {
  return competitions
    .post('/v2/engagements/squares/bid', { engagement_key, bids, promo_balance })
    .catch(messageWithStatus('Unable to place that bid'))
}

/**
 * Needs the id of the bid, as listed in `my_bids`, as well as the contest's key. The id of the
 * square won't do.
 */
export function withdrawSquaresBid(engagement_key: string, squares_bid_v2_id: Id) {
  return competitions
    .post('/v2/engagements/squares/bid/withdraw', { engagement_key, squares_bid_v2_id })
    .catch(messageWithStatus('Unable to withdraw that bid'))
}

export function postSquaresOffer(offer?: SquaresOfferRequest) {
  return competitions
    .post('/v2/squares/offer', offer ?? {})
    .catch(messageWithStatus('Unable to post that offer'))
}

export function cancelSquaresOffer(offer_id: Id) {
  return competitions
    .post('/v2/squares/offer/cancel', { offer_id })
    .catch(messageWithStatus('Unable to cancel that offer'))
}

/**
 * Accepting an offer names the board as well as the offer, while cancelling one names only the
 * offer.
 */
export function acceptSquaresOffer(board_id: Id, offer_id: Id) {
  return competitions
    .post('/v2/squares/offer/accept', { board_id, offer_id })
    .catch(messageWithStatus('Unable to accept that offer'))
}

/** Ends the bidding. The service then draws the digits and fixes the pot. */
export function closeSquaresAuction(board_id: Id) {
  return competitions
    .post('/v2/squares/close-auction', { board_id })
    .catch(messageWithStatus('Unable to close that auction'))
}

/**
 * The score has no type of its own: the object becomes the body as it is, so a misspelt field
 * passes the compiler.
 */
export function scoreSquaresPeriod(score: JsonObject = {}) {
  return competitions
    .post('/v2/squares/score', score)
    .catch(messageWithStatus('Unable to score that period'))
}

/**
 * The item's id alone says where the bid goes, so no contest key is sent. Only an item whose
 * status is "active" can be bid on.
 */
export function placeCalcuttaBidV2(calcutta_auction_item_id: Id, amount: number) {
  return competitions
    .post('/v2/engagements/calcutta/bid', { calcutta_auction_item_id, amount })
    .catch(messageWithStatus('Unable to place bid'))
}

/**
 * Takes the id of the bid, not the id of the item that `placeCalcuttaBidV2` takes.
 */
export function cancelCalcuttaBidV2(calcutta_bid_id: Id) {
  return competitions
    .post('/v2/engagements/calcutta/bid/cancel', { calcutta_bid_id })
    .catch(messageWithStatus('Unable to cancel bid'))
}

/**
 * Starting and closing work on the whole auction and so take the contest's key, while bids are
 * addressed by item.
 */
export function startCalcuttaAuctionV2(engagement_key: string) {
  return competitions
    .post('/v2/engagements/calcutta/auction/start', { engagement_key })
    .catch(messageWithStatus('Unable to start auction'))
}

export function closeCalcuttaAuctionV2(engagement_key: string) {
  return competitions
    .post('/v2/engagements/calcutta/auction/close', { engagement_key })
    .catch(messageWithStatus('Unable to close auction'))
}

/**
 * Without a type, the query parameter is left out of the request. `rules` can be missing from the
 * response.
 */
export function getEngagementPrivacy(engagement_type?: EngagementType) {
  return competitions
    .getAs<{ rules?: PrivacyRule[] }>('/v2/engagements/privacy', { engagement_type })
    .catch(messageWithStatus('Unable to load your privacy settings'))
}

/** With an `engagement_key`, the rule applies only to that contest. */
export function setEngagementPrivacy(rule?: {
  engagement_type: EngagementType
  /**
   * Required here, though optional in the rules that are read back, so a caller has to state the
   * choice either way.
   */
  anonymous: boolean
  engagement_key?: string
}) {
  return competitions
    .put('/v2/engagements/privacy', rule ?? {})
    .catch(messageWithStatus('Unable to update your privacy settings'))
}

/**
 * The contest travels in the body of the DELETE request, not in the query. A `contest` must
 * include its key, so the type doesn't allow a request for a rule that covers a whole type of
 * contest.
 */
export function clearEngagementPrivacy(contest?: {
  engagement_type: EngagementType
  engagement_key: string
}) {
  return competitions
    .del('/v2/engagements/privacy', contest ?? {})
    .catch(messageWithStatus('Unable to clear that override'))
}
