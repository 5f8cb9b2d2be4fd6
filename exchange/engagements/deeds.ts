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
import type { MoneyWrite, MoneyWriteName, Trace } from '@quorvex/frame/writes'
import type { QueryClient } from '@tanstack/react-query'
import { engagementKeys } from './queries'

/** What a player does in a contest, and what its records show of it then. */
export type Deed<Trail, Answer> = MoneyWrite<{ key: string } & Trail, Answer> & {
  /** The names of those traces that have been read already, unless more has been done since. */
  knownIn: (queryClient: QueryClient, trail: { key: string } & Trail) => string[] | undefined
}

type Source<Records> = {
  keyOf: (key: string) => OwnKey
  read: (key: string) => Promise<Records>
}

const PICKS: Source<{ picks?: CompetitionPick[]; parlays?: CompetitionParlay[] }> = {
  keyOf: engagementKeys.picks,
  read: getMyCompetitionPicks,
}

/** A contest. Its key names the type. */
function contest<Type extends EngagementType>(): Source<EngagementDetail<Type>> {
  return {
    keyOf: engagementKeys.detail,
    read: key => getEngagement(key) as Promise<EngagementDetail<Type>>,
  }
}

type Words<Records, Trail> = {
  name: MoneyWriteName
  noun: string
  done: string
  repeats?: true
  /** By itself, all of a kind in one contest are about the same. */
  item?: (trail: Trail) => unknown
  tellsNothing?: true
  /** The records can show it but once, so its trace needs no name. */
  isUnique?: true
  /** Why the records will never show it. */
  whyOver?: (records: Records, trail: Trail) => string | undefined
}

function deed<Records, Trail, Answer>(
  { keyOf, read }: Source<Records>,
  { isUnique, item, whyOver, ...words }: Words<Records, Trail>,
  tracesIn: (records: Records, trail: Trail) => Trace<Answer>[],
): Deed<Trail, Answer> {
  return {
    ...words,
    ...(isUnique && { tracesIn: () => [] }),
    about: trail => [trail.key, item?.(trail)],
    nothing: `Your ${words.noun} didn’t get through. Nothing was spent.`,
    unclear: `We couldn’t find out yet whether your ${words.noun} went through. Look at the contest before you try again.`,
    knownIn: (queryClient, trail) => {
      const queryKey = keyOf(trail.key)
      if (queryClient.getQueryState(queryKey)?.isInvalidated) return undefined
      const records: Records | undefined = queryClient.getQueryData(queryKey)
      return records && tracesIn(records, trail).flatMap(({ name }) => name ?? [])
    },
    traces: async trail => {
      const records = await read(trail.key)
      const reason = whyOver?.(records, trail)
      if (reason) throw new Error(reason)
      return tracesIn(records, trail)
    },
  }
}

type JoinAnswer = Awaited<ReturnType<typeof joinEngagement>>

export const ENTRY = deed(
  contest<'competition'>(),
  { name: 'contest entry', noun: 'entry', done: "You're in.", isUnique: true },
  ({ engagement }): Trace<JoinAnswer>[] => {
    const { my_entry: entry } = engagement
    return entry?.status === 'active' ? [{ answer: { entry, engagement } }] : []
  },
)

export const PICK = deed(
  PICKS,
  {
    name: 'pick',
    noun: 'pick',
    done: 'Your pick was placed.',
    tellsNothing: true,
    item: ({ hash }: { hash: OrderContextHash }) => hash,
  },
  ({ picks = [] }, { hash, stake }: { hash: OrderContextHash; stake?: number }): Trace<unknown>[] =>
    picks
      .filter(pick => !pick.competition_parlay_id && pick.order_context_hash === hash)
      .filter(pick => stake === undefined || isSame(pick.stake, stake))
      .map(pick => ({ name: `pick ${pick.competition_pick_id}`, answer: pick })),
)

export const CONTEST_PARLAY = deed(
  PICKS,
  { name: 'contest parlay', noun: 'parlay', done: 'Parlay placed.', tellsNothing: true },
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
      .map(parlay => ({ name: `parlay ${parlay.competition_parlay_id}`, answer: parlay })),
)

export const FLASH_STAKE = deed(
  contest<'flash'>(),
  {
    name: 'flash stake',
    noun: 'stake',
    done: 'Stake placed.',
    tellsNothing: true,
    repeats: true,
  },
  ({ detail }, { outcomeId, stake }: { outcomeId: Id; stake: number }): Trace<unknown>[] =>
    (detail.my_entries ?? [])
      .filter(entry => String(entry.flash_market_outcome_id) === String(outcomeId))
      .filter(entry => isSame(entry.stake, stake))
      // They have no ids: counting those that are alike tells them apart.
      .map((entry, place) => ({
        name: `stake ${outcomeId} ${centsOf(stake)} ${place}`,
        answer: entry,
      })),
)

/** Squares that the player holds at the price of the bid. */
export const SQUARES = deed(
  contest<'squares'>(),
  {
    name: 'squares',
    noun: 'purchase',
    done: 'Squares bought.',
    tellsNothing: true,
    isUnique: true,
  },
  ({ detail }, { squares }: { squares: SquarePrice[] }) =>
    onceAll(squares, wanted =>
      detail.my_squares?.some(
        each => isSquare(each, wanted) && isSame(each.purchase_price, wanted.amount),
      ),
    ),
)

/** Bids that stand, or one that is withdrawn: the one that comes last counts. */
export const SEALED_BIDS = deed(
  contest<'squares'>(),
  {
    name: 'sealed bids',
    noun: 'change to your bids',
    done: 'Your bids have changed.',
    tellsNothing: true,
    isUnique: true,
  },
  ({ detail }, { squares, isWithdrawal }: { squares: SquarePrice[]; isWithdrawal?: boolean }) =>
    onceAll(squares, wanted => {
      const bid = detail.my_bids?.find(each => isSquare(each, wanted))
      return isWithdrawal ? !bid : bid !== undefined && isSame(bid.amount, wanted.amount)
    }),
)

type CalcuttaBidTrail = { itemId: Id; amount: number; playerId: string | undefined }

type Auction = EngagementDetail<'calcutta'>

const itemIn = ({ detail }: Auction, { itemId }: CalcuttaBidTrail) =>
  detail.items?.find(({ calcutta_auction_item_id: id }) => String(id) === String(itemId))

/** The highest bid is as high as this one. */
const reaches = (records: Auction, trail: CalcuttaBidTrail) =>
  centsOf(Number(itemIn(records, trail)?.current_bid ?? 0)) >= centsOf(trail.amount)

const leads = (records: Auction, trail: CalcuttaBidTrail) =>
  String(itemIn(records, trail)?.winning_player_id) === trail.playerId

export const CALCUTTA_BID = deed(
  contest<'calcutta'>(),
  {
    name: 'calcutta bid',
    noun: 'bid',
    done: 'Your bid leads.',
    tellsNothing: true,
    isUnique: true,
    // Whether it came or not: it can't lead any more.
    whyOver: (records, trail: CalcuttaBidTrail) =>
      reaches(records, trail) && !leads(records, trail) ? 'Another bid leads by now.' : undefined,
  },
  (records, trail: CalcuttaBidTrail) =>
    reaches(records, trail) && leads(records, trail) ? THERE : [],
)

type OfferTrail = Pick<SquaresOfferRequest, 'square_v2_id' | 'offer_type' | 'amount'>

/** An offer that stands, or that somebody took at once: the square has changed hands then. */
export const SQUARE_OFFER = deed(
  contest<'squares'>(),
  {
    name: 'square offer',
    noun: 'offer',
    done: 'Your offer was posted.',
    tellsNothing: true,
    isUnique: true,
    item: ({ square_v2_id }: OfferTrail) => String(square_v2_id),
  },
  ({ detail }, offer: OfferTrail & { playerId: string | undefined }) => {
    const stands = detail.offers?.some(
      each =>
        isSquare(each, offer) &&
        String(each.player_id) === offer.playerId &&
        each.offer_type === offer.offer_type &&
        isSame(each.amount, offer.amount),
    )
    const isHeld = detail.my_squares?.some(each => isSquare(each, offer)) ?? false
    return stands || isHeld === (offer.offer_type === 'bid') ? THERE : []
  },
)

/** Somebody's offer that the player took: it is gone, and the square has changed hands. */
export const SQUARE_TRADE = deed(
  contest<'squares'>(),
  {
    name: 'square trade',
    noun: 'trade',
    item: ({ squareId }: TradeTrail) => String(squareId),
    done: 'The square has changed hands.',
    tellsNothing: true,
    isUnique: true,
  },
  ({ detail }, { offerId, squareId, isPurchase }: TradeTrail) => {
    const isOffered = detail.offers?.some(
      ({ squares_offer_v2_id }) => String(squares_offer_v2_id) === String(offerId),
    )
    const isHeld =
      detail.my_squares?.some(({ square_v2_id }) => String(square_v2_id) === String(squareId)) ??
      false
    return !isOffered && isHeld === isPurchase ? THERE : []
  },
)

type TradeTrail = { offerId: Id; squareId: Id; isPurchase: boolean }

export const BRACKET = deed(
  contest<'bracket'>(),
  { name: 'bracket', noun: 'bracket', done: 'Bracket started.' },
  ({ detail }): Trace<{ entry_id?: Id }>[] =>
    (detail.my_entries ?? []).map(({ entry_id }) => ({
      name: `bracket ${entry_id}`,
      answer: { entry_id },
    })),
)

export const BRACKET_WITHDRAWAL = deed(
  contest<'bracket'>(),
  {
    name: 'bracket withdrawal',
    noun: 'withdrawal',
    done: 'Bracket withdrawn.',
    tellsNothing: true,
    isUnique: true,
    item: ({ entryId }: { entryId: Id }) => String(entryId),
  },
  ({ detail }, { entryId }: { entryId: Id }) =>
    detail.my_entries?.some(({ entry_id }) => String(entry_id) === String(entryId)) ? [] : THERE,
)

export const CONTEST_DEEDS = {
  'contest entry': ENTRY,
  pick: PICK,
  'contest parlay': CONTEST_PARLAY,
  'flash stake': FLASH_STAKE,
  squares: SQUARES,
  'sealed bids': SEALED_BIDS,
  'square offer': SQUARE_OFFER,
  'square trade': SQUARE_TRADE,
  bracket: BRACKET,
  'bracket withdrawal': BRACKET_WITHDRAWAL,
  'calcutta bid': CALCUTTA_BID,
}

/** There is but one such trace, and nobody reads the answer. */
const THERE: Trace<unknown>[] = [{ answer: true }]

function isSame(told: number | undefined, sought: number): boolean {
  return told === undefined || centsOf(Number(told)) === centsOf(sought)
}

type OfSquare = { square_v2_id: Id }

function isSquare(one: OfSquare, other: OfSquare): boolean {
  return String(one.square_v2_id) === String(other.square_v2_id)
}

function onceAll(squares: SquarePrice[], isThere: (square: SquarePrice) => boolean | undefined) {
  return squares.every(isThere) ? THERE : []
}
