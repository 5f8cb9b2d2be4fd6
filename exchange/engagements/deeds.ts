/*
 * Describes, for each kind of write in a contest, how the contest's records show that it took
 * effect. Each deed combines a source of records, the words for messages and a function that turns
 * records into named traces. That function runs over the cached records for `known` and over newly
 * read ones for `find`, so a record has the same name in both, and names that only `find` returns
 * are new. Writes that can show only once share a single name.
 */
import {
  type CompetitionParlay,
  type CompetitionPick,
  type EngagementDetail,
  type EngagementType,
  getEngagement,
  getMyCompetitionPicks,
  type Id,
  type joinEngagement,
  type OrderContextHash,
  type SquarePrice,
  type SquaresOfferRequest,
} from '@quorvex/api'
import { centsOf } from '@quorvex/exchange/money'
import type { OwnKey } from '@quorvex/frame/freshness'
import type { MoneyWrite, Trace } from '@quorvex/frame/writes'
import type { QueryClient } from '@tanstack/react-query'
import { engagementKeys } from './queries'

/** What a player does in a contest, and what its records show of it then. */
export type Deed<Trail, Answer> = MoneyWrite<Trail, Answer> & {
  /** The names of those records that have been read already. */
  known: (queryClient: QueryClient, trail: Trail) => string[]
}

/**
 * Both functions must stand for the same data, because `known` treats whatever is cached under
 * `keyOf` as what `read` returns.
 */
type Source<Records> = {
  keyOf: (key: string) => OwnKey
  read: (key: string) => Promise<Records>
}

/**
 * Picks and parlays come in one response, apart from the contest's own details, so two deeds share
 * this source.
 */
const PICKS: Source<{ picks?: CompetitionPick[]; parlays?: CompetitionParlay[] }> = {
  keyOf: engagementKeys.picks,
  read: getMyCompetitionPicks,
}

/** A contest. Its key names the type. */
function contest<Type extends EngagementType>(): Source<EngagementDetail<Type>> {
  return {
    keyOf: engagementKeys.detail,
    // The cast relies on the caller: the key must belong to a contest of the type chosen for the
    // deed.
    read: key => getEngagement(key) as Promise<EngagementDetail<Type>>,
  }
}

type Words = Pick<MoneyWrite<unknown, unknown>, 'name' | 'noun'>

/**
 * `tracesIn` must depend only on its arguments and name a record the same way each time, or cached
 * and new records couldn't be compared.
 */
function deed<Records, Trail, Answer>(
  { keyOf, read }: Source<Records>,
  words: Words,
  tracesIn: (records: Records, trail: Trail) => Trace<Answer>[],
): Deed<{ key: string } & Trail, Answer> {
  return {
    ...words,
    shownIn: 'at the contest',
    // Looks only in the cache and never fetches. An empty list means that nothing is cached or
    // that nothing matches.
    known: (queryClient, trail) => {
      const records: Records | undefined = queryClient.getQueryData(keyOf(trail.key))
      return records ? tracesIn(records, trail).map(({ name }) => name) : []
    },
    // Reads past the cache and leaves it as it was. If reading fails, the promise rejects, which
    // differs from finding no trace.
    find: async trail => tracesIn(await read(trail.key), trail),
  }
}

type JoinAnswer = Awaited<ReturnType<typeof joinEngagement>>

/**
 * Here the answer is used, so it has the form of a join response, unlike those from `onceSo`. An
 * entry with any status but active doesn't count.
 */
export const ENTRY = deed(
  contest<'competition'>(),
  { name: 'contest entry', noun: 'entry' },
  ({ engagement }): Trace<JoinAnswer>[] => {
    const { my_entry: entry } = engagement
    return entry?.status === 'active' ? [{ name: THERE, answer: { entry, engagement } }] : []
  },
)

/**
 * Legs of a parlay are left out, since the same outcome may also be picked alone. Without a stake
 * in the trail, a pick of any stake matches. The id as name keeps two equal picks apart.
 */
export const PICK = deed(
  PICKS,
  { name: 'pick', noun: 'pick' },
  ({ picks = [] }, { hash, stake }: { hash: OrderContextHash; stake?: number }): Trace<unknown>[] =>
    picks
      .filter(pick => !pick.competition_parlay_id && pick.order_context_hash === hash)
      .filter(pick => stake === undefined || isSame(pick.stake, stake))
      .map(pick => ({ name: String(pick.competition_pick_id), answer: pick })),
)

/**
 * The order of the legs doesn't matter: a and b match b and a. Comparing lengths keeps a parlay of
 * only a from passing for a and b.
 */
export const CONTEST_PARLAY = deed(
  PICKS,
  { name: 'contest parlay', noun: 'parlay' },
  (
    { parlays = [] },
    { legs, stake }: { legs: OrderContextHash[]; stake: number },
  ): Trace<unknown>[] =>
    parlays
      .filter(parlay => isSame(parlay.stake, stake))
      .filter(
        ({ legs: told = [] }) =>
          told.length === legs.length &&
          told.every(({ order_context_hash }) => legs.includes(order_context_hash)),
      )
      .map(parlay => ({ name: String(parlay.competition_parlay_id), answer: parlay })),
)

/** Stakes have no ids: those that are alike are counted. */
export const FLASH_STAKE = deed(
  contest<'flash'>(),
  { name: 'flash stake', noun: 'stake' },
  ({ detail }, { outcomeId, stake }: { outcomeId: Id; stake: number }): Trace<unknown>[] =>
    (detail.my_entries ?? [])
      .filter(entry => String(entry.flash_market_outcome_id) === String(outcomeId))
      .filter(entry => isSame(entry.stake, stake))
      .map((entry, place) => ({ name: `stake ${place}`, answer: entry })),
)

/** Squares that the player holds at the price of the bid. */
export const SQUARES = deed(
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
export const SEALED_BIDS = deed(
  contest<'squares'>(),
  { name: 'sealed bids', noun: 'change to your bids' },
  ({ detail }, { squares, isWithdrawal }: { squares: SquarePrice[]; isWithdrawal?: boolean }) =>
    onceSo(
      squares.every(wanted => {
        // Undefined if the player has no bid on the square. For a withdrawal that is the proof,
        // whatever the amount was.
        const bid = detail.my_bids?.find(each => isSquare(each, wanted))
        return isWithdrawal ? !bid : bid !== undefined && isSame(bid.amount, wanted.amount)
      }),
    ),
)

/**
 * The ids are compared as strings, so an undefined `playerId` never matches, not even an item that
 * nobody leads.
 */
type CalcuttaBidTrail = { itemId: Id; amount: number; playerId: string | undefined }

/** The player leads with a bid as high as this one. */
export const CALCUTTA_BID = deed(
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

type OfferTrail = Pick<SquaresOfferRequest, 'square_v2_id' | 'offer_type' | 'amount'>

/** An offer that stands, or that somebody took at once: the square has changed hands then. */
export const SQUARE_OFFER = deed(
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
    // Covers an offer that was taken at once and no longer stands. After a bid the player must
    // hold the square (true === true), after an offer to sell no longer (false === false).
    const isHeld = detail.my_squares?.some(each => isSquare(each, offer)) ?? false
    return onceSo(stands || isHeld === (offer.offer_type === 'bid'))
  },
)

/**
 * `isPurchase` is seen from the player: true if taking the offer brings them the square, false if
 * it gives theirs away.
 */
type TradeTrail = { offerId: Id; squareId: Id; isPurchase: boolean }

/** Somebody's offer that the player took: it is gone, and the square has changed hands. */
export const SQUARE_TRADE = deed(
  contest<'squares'>(),
  { name: 'square trade', noun: 'trade' },
  ({ detail }, { offerId, squareId, isPurchase }: TradeTrail) => {
    const isOffered = detail.offers?.some(
      ({ squares_offer_v2_id }) => String(squares_offer_v2_id) === String(offerId),
    )
    const isHeld =
      detail.my_squares?.some(each => isSquare(each, { square_v2_id: squareId })) ?? false
    // Both conditions are needed: an offer also disappears when somebody else takes it, but then
    // the square isn't with the player as expected.
    return onceSo(!isOffered && isHeld === isPurchase)
  },
)

/**
 * A player can have several brackets, so each is a trace under its own id, and a new entry shows
 * as an id that wasn't known.
 */
export const BRACKET = deed(
  contest<'bracket'>(),
  { name: 'bracket', noun: 'bracket' },
  ({ detail }): Trace<unknown>[] =>
    (detail.my_entries ?? []).map(({ entry_id }) => ({ name: String(entry_id), answer: {} })),
)

export const BRACKET_WITHDRAWAL = deed(
  contest<'bracket'>(),
  { name: 'bracket withdrawal', noun: 'withdrawal' },
  ({ detail }, { entryId }: { entryId: Id }) =>
    onceSo(!detail.my_entries?.some(({ entry_id }) => String(entry_id) === String(entryId))),
)

/**
 * Defined after the deeds that use it, which works because they read it only when their functions
 * are called, not while the module loads.
 */
const THERE = 'there'

/** For what the records can show but once. Nobody reads its answer. */
function onceSo(isSo: boolean | undefined): Trace<unknown>[] {
  // Undefined counts as no: that is what the optional chains above give when a list is missing
  // from the records.
  return isSo ? [{ name: THERE, answer: {} }] : []
}

/**
 * A record without an amount can't contradict the one sought, so it matches. Otherwise whole cents
 * are compared, which ignores rounding noise in the fractions.
 */
function isSame(told: number | undefined, sought: number): boolean {
  return told === undefined || centsOf(Number(told)) === centsOf(sought)
}

type OfSquare = { square_v2_id: Id }

/**
 * Ids may come as numbers or strings, so 31 and '31' have to be the same square.
 */
function isSquare(one: OfSquare, other: OfSquare): boolean {
  return String(one.square_v2_id) === String(other.square_v2_id)
}
